using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>On coming home, invites to a match while none runs. Whoever has said no is left in peace for a while.</summary>
internal sealed class FrozenQuestAnimationPlayer(FrozenQuestEvent quest, Vexo_MyEventsInitializer shown) : BaseLevelSceneStartAnimation
{
    private DateTime askAgainAt;

    public override bool CheckForAnimationPlay() =>
        quest.CanCreateNewMatchmaking && !quest.IsWaitingForLevels && shown.IsLetIn && quest.Game.Calendar.Now >= askAgainAt;

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver) => shown.UnlockedBtnClick(() =>
    {
        if (quest.CanCreateNewMatchmaking) askAgainAt = quest.Game.Calendar.Now.AddHours(1);
        actionToCallOnAnimationOver();
    });
}
