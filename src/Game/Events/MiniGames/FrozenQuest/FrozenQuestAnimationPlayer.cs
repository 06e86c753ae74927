using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>
/// Invites the player to a match on coming home, if no match is running. Players who decline are not asked again that day.
/// </summary>
internal sealed class FrozenQuestAnimationPlayer(FrozenQuestEvent quest, Vexo_MyEventsInitializer shownEvent) : BaseLevelSceneStartAnimation
{
    private const string PutOffKey = "FrozenQuestPutOffDay";

    private int Today => quest.Game.Days.Today.DayNumber;

    public override bool CheckForAnimationPlay() => quest.CanCreateNewMatchmaking && !quest.IsWaitingForLevels
        && shownEvent.CanEnter && quest.Game.SPrefs.GetInt(PutOffKey) != Today;

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver) => shownEvent.UnlockedBtnClick(closed: () =>
    {
        var hasStartedMatch = !quest.CanCreateNewMatchmaking;
        if (!hasStartedMatch) quest.Game.SPrefs.SetInt(PutOffKey, Today);
        actionToCallOnAnimationOver();
    });
}
