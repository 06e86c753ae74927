namespace Dornapel.Game.App;

/// <summary>A step on coming home that needs no class of its own.</summary>
public sealed class HomeStep(Func<bool> isDue, Action<Action> play) : BaseLevelSceneStartAnimation
{
    public override bool CheckForAnimationPlay() => isDue();

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver) => play(actionToCallOnAnimationOver);

    public override string ToString() => $"of {play.Method.DeclaringType?.FullName?.Split('+')[0].Split('.')[^1]}";
}
