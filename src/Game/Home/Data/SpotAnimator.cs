namespace Dornapel.Game.Home;

/// <summary>The clips that remove a spot's old thing and place the new one. Each plays for a set time.</summary>
/// <param name="UseClipDuration">Whether the set time is extended to the length of the longer clip.</param>
public sealed record SpotAnimator(
    string RemoveAnimationTrigger = "Remove", string PlaceAnimationTrigger = "Place", double AnimationDuration = 1,
    bool UseClipDuration = true);
