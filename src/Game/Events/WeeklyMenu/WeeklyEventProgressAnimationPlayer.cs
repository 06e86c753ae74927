using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>On coming home, shows the progress of the last level on the weekly menu's button, or opens a new challenge.</summary>
internal sealed class WeeklyEventProgressAnimationPlayer(
    GameApp app, Vexo_WeeklyMenuManager menu, Vexo_WeeklyMenuUIButton weeklyEventUIButton)
    : BaseLevelSceneStartAnimation
{
    public override bool IsOwed => menu.GetCurrentActiveEvent() is { } today && HasGained(today);

    public override bool CheckForAnimationPlay() =>
        menu.GetCurrentActiveEvent() is { AreRewardsClaimed: false } today
        && (HasGained(today) || (today.IsNewEventStarted && !menu.IsWaitingForLevels));

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver)
    {
        var today = menu.GetCurrentActiveEvent()!;
        if (HasGained(today))
        {
            weeklyEventUIButton.OnPlayKeyCollectAnimation(today, End);
            return;
        }

        var panel = weeklyEventUIButton.OnButtonClick_OpenUIPanel();
        End(hasOpened: panel is not null);

        // An open panel ends the homecoming.
        void End(bool hasOpened)
        {
            if (hasOpened) app.Home.Steps?.EndAfterThisStep();
            actionToCallOnAnimationOver();
        }
    }

    // A lost streak has no progress to show, nor does a challenge for which too few levels are left.
    private bool HasGained(Vexo_BaseWeeklyMenu today) =>
        today.LastAddedProgress > 0 && today.UISetData.progress > 0 && !menu.IsWaitingForLevels;
}
