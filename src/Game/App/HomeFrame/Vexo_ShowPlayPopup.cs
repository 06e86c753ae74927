namespace Dornapel.Game.App;

/// <summary>Opens the panel of the player's next level, from any screen. The home screen never opens it by itself.</summary>
public sealed class Vexo_ShowPlayPopup(GameApp app) : BaseLevelSceneStartAnimation
{
    public static void RaiseOnShowPlayPopUp(GameApp app) => app.Enter(Door.Level);

    public override bool CheckForAnimationPlay() => false;

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver)
    {
        RaiseOnShowPlayPopUp(app);
        actionToCallOnAnimationOver();
    }
}
