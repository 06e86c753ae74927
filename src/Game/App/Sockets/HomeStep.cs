namespace Dornapel.Game.App;

/// <summary>A step on coming home that needs no class of its own.</summary>
/// <param name="name">What the log calls it.</param>
public sealed class HomeStep(string name, Func<bool> isDue, Action<Action> play) : BaseLevelSceneStartAnimation
{
    public override bool CheckForAnimationPlay() => isDue();

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver) => play(actionToCallOnAnimationOver);

    public override string ToString() => name;
}
