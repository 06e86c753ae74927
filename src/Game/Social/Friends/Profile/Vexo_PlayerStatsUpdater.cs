/*
 * Brings three facts in the player's own record up to date, and sends the record only if one of
 * them has changed. The streak and the room count can only rise here, since each is the larger of
 * the recorded and the local value.
 */
using Dornapel.Game.Home;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Teams;

namespace Dornapel.Game.Social.Friends;

/// <summary>Updates the facts that only the profile shows: the player's best streak, their finished rooms, and when they joined.</summary>
public sealed class Vexo_PlayerStatsUpdater(Community community)
{
    public void CheckIfUpdateCurrentUserStats()
    {
        var me = community.Me;
        var db = community.Game.MyDB;
        var social = community.Social;
        if (!social.IsInReach || me.ID != social.PlayerId) return;
        var streak = db.GetIntData(DBKeys.levelWinStreakCount);
        var bestStreak = db.GetIntData(DBKeys.highestLevelWinStreakCount);
        // A streak of 7 against a best of 5 stores 7 locally; a record that already says 9 keeps
        // 9.
        if (bestStreak < streak)
        {
            bestStreak = streak;
            db.SETDATA(DBKeys.highestLevelWinStreakCount, bestStreak);
        }

        var before = (me.WinStreak, me.AreaCompleted, me.UserJoinDate);
        me.WinStreak = Math.Max(me.WinStreak, bestStreak);
        // The current area isn't finished yet, so area 5 counts as 4.
        if (community.App.Find<RoomsFeature>()?.Areas is { AllSystemsInitialized: true } areas)
            me.AreaCompleted = Math.Max(me.AreaCompleted, areas.Save.GetCurrentAreaIdByMode(CharType.Character).Number - 1);
        if (me.UserJoinDate == "") me.UserJoinDate = community.Game.GameUtilities.GetJoinDate;
        if (before == (me.WinStreak, me.AreaCompleted, me.UserJoinDate)) return;
        social.Game.Log.Debug("Found User Stats update , Updating it");
        social.Run(social.UserManager.UpdateUserToServer(me));
    }
}
