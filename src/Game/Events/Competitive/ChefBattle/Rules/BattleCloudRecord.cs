using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Competitive;

/// <summary>
/// The chef battle's field in the signed-in player's cloud record, renewed with each period. The game stores its duels elsewhere: it
/// starts no match in this field, but understands one that is already there.
/// </summary>
public sealed partial class BattleCloudRecord(
    SocialData social, WeekMonthlyEventTimer timer, Vexo_ChefBattle_Scriptable lightningClash_Scriptable, Vexo_BotManager? rivalProfiles)
{
    public Vexo_ChefBattleClasses? LightningClashPrefsPlayerPrefs =>
        Vexo_ChefBattleClasses.GetLightningClashPrefs_FromJson(User.LightningClashPrefsDatastring);

    public LightningClashEventMatchState lightningClashEventMatchState => LightningClashPrefsPlayerPrefs switch
    {
        { MatchStartDate: 0 } when timer.IsEventActiveAndUnlocked => LightningClashEventMatchState.READY_TO_START_MATCH,
        { MatchStartDate: > 0 and var start, StartedMatchNumber: > 0 } when start <= timer.GetTimeNow.Ticks =>
            timer.GetTimeNow < MatchEndsAt ? LightningClashEventMatchState.MATCH_ONGOING : LightningClashEventMatchState.MATCH_COMPLETED,
        _ => LightningClashEventMatchState.NONE,
    };

    /// <summary>Whether the record contains a match that has been started, even if it is over.</summary>
    public bool WasMatchOnGoing => LightningClashPrefsPlayerPrefs is { MatchStartDate: not 0 };

    public DateTime? MatchEndsAt => LightningClashPrefsPlayerPrefs is { MatchStartDate: > 0 and var start }
        ? new DateTime(start, DateTimeKind.Utc).AddMinutes(GetMatchDurationInMinutes) : null;

    public bool IsMatchOngoingOrCompleted => lightningClashEventMatchState >= LightningClashEventMatchState.MATCH_ONGOING;

    /// <summary>The made-up rival of a match that has begun. Null if the opponent is a real player.</summary>
    public Vexo_BaseBot? lightningClashBot
    {
        get
        {
            if (!IsMatchOngoingOrCompleted || LightningClashPrefsPlayerPrefs is not { Opponent_UserId: "" } record) return null;
            var data = new LightningClashBotInitializationData(record.botScoreIncreasePerMinute, record.botRandomSeed);
            return rivalProfiles?.GetBotOfType<Vexo_LightningClashBot>(record.botIndex)?.InitializeBot(data);
        }
    }

    public int EventMatchIndex => LightningClashPrefsPlayerPrefs?.StartedMatchNumber ?? 0;

    /// <summary><see cref="EventMatchIndex"/>, limited to the matches in the figures.</summary>
    public int EventMatchIndex_Data => Math.Clamp(EventMatchIndex, 0, Matches - 1);

    /// <summary>
    /// The index of the current match's length in the figures. With three lengths, the last applies only from the fourth match on.
    /// </summary>
    public int GetMinuteIndex => EventMatchIndex > Matches ? Matches - 1 : Math.Max(0, EventMatchIndex_Data - 1);

    public int GetMatchDurationInMinutes => lightningClash_Scriptable.MatchRewardsClassMap[GetMinuteIndex].MatchDurationInMinutes;

    private int Matches => lightningClash_Scriptable.MatchRewardsClassMap.Count;

    private LBUserDetail User => social.CurrentUser.User;

    /// <summary>Renews the field if it is missing, unreadable or from another period. Does nothing while no period is known.</summary>
    public void UpdateEvent()
    {
        if (!social.CurrentUser.IsCurrentUserLoaded || !timer.IsEventIsUnlocked || timer.Period is not { } period) return;
        if (LightningClashPrefsPlayerPrefs is { } record && GameUtilities.IsEqual(record.EventStartDate, period.Start)) return;
        SaveData(new Vexo_ChefBattleClasses { EventStartDate = period.Start.Ticks, Current_UserId = User.ID }.ConvertToJson());
    }

    /// <summary>Moves the start of the match into the past, for testers.</summary>
    public void AddMinutes(int minutes)
    {
        if (!WasMatchOnGoing) return;
        Change(record => record.MatchStartDate = Math.Max(0, record.MatchStartDate - minutes * TimeSpan.TicksPerMinute));
    }

    /// <summary>Leaves one minute of the match, for testers.</summary>
    public void _CheatUpdateEventEndTime()
    {
        var minutesLeft = (MatchEndsAt - timer.GetTimeNow)?.TotalMinutes ?? 1;
        AddMinutes((int)(minutesLeft - 1));
    }

    public void SetMatchIndex(int number) => Change(record => record.StartedMatchNumber = number);

    public void ClearData() => SaveData("");

    private void Change(Action<Vexo_ChefBattleClasses> change)
    {
        if (LightningClashPrefsPlayerPrefs is not { } record) return;
        change(record);
        SaveData(record.ConvertToJson());
    }

    private void SaveData(string text)
    {
        User.LightningClashPrefsDatastring = text;
        social.Run(social.UserManager.UpdateUserToServer(User));
    }
}
