namespace Dornapel.Game.App;

/// <summary>A step of the homecoming that needs no class of its own.</summary>
/// <param name="name">The name in the log.</param>
public sealed class HomeStep(string name, Func<bool> isDue, Action<Action> play) : BaseLevelSceneStartAnimation
{
    public override bool CheckForAnimationPlay() => isDue();

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver) => play(actionToCallOnAnimationOver);

    public override string ToString() => name;
}
