namespace Dornapel.Game.Home;

/// <summary>Plays a spot's clips as the states of one animator. A state lasts for a set time, and its clip may loop.</summary>
/// <param name="UseClipDuration">Extends that time to the length of the longer clip.</param>
public sealed record SpotAnimator(
    string RemoveAnimationTrigger = "Remove", string PlaceAnimationTrigger = "Place", double AnimationDuration = 1,
    bool UseClipDuration = true);
