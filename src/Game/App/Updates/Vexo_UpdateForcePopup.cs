using Dornapel.Game.Foundation;

namespace Dornapel.Game.App;

/// <summary>Tells the player on the home screen that a newer version is available.</summary>
internal sealed class Vexo_UpdateForcePopup(GameApp app, Vexo_UpdateChecker checker, RewardList reward) : BaseLevelSceneStartAnimation
{
    public override bool CheckForAnimationPlay() => checker.IsPromptDue;

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver)
    {
        checker.NotePrompt();
        Action? openStore = app.Links.StoreLink is { } store ? () => app.Links.Open(store) : null;
        app.Ui.Open(new UpdatePanel(app.Ui, reward, isUpdateClaimPanel: false, openStore)).Closed += actionToCallOnAnimationOver;
    }
}
