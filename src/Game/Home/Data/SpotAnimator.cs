namespace Dornapel.Game.Home;

/// <summary>Makes a spot's clips the states of one animator: a trigger names the state, which is held for a time and may loop.</summary>
/// <param name="UseClipDuration">The time grows to the length of the longer of the two clips.</param>
public sealed record SpotAnimator(
    string RemoveAnimationTrigger = "Remove", string PlaceAnimationTrigger = "Place", double AnimationDuration = 1,
    bool UseClipDuration = true);
