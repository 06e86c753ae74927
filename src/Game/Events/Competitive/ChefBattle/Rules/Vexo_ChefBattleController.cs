using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Competitive;

/// <summary>
/// The duel: for some minutes the player scores with every won level, and his rival with time. One that was started stays until it
/// is settled, whatever becomes of its period.
/// </summary>
public sealed class Vexo_ChefBattleController
{
    public const string GetUserID = "GuestID";

    /// <summary>Holds the end of the duel, however long it lasts.</summary>
    public const string _30MinTimer = nameof(_30MinTimer);
    private const string IsEventStartTypeFree = "EventStartTypeFree";
    private const int MostPoints = 100;

    /// <summary>The seconds that rivals need for a point, the quickest first.</summary>
    private static readonly int[] Paces = [150, 160, 170, 180, 200, 220, 230, 240, 260, 280, 310];

    public Vexo_ChefBattle_Scriptable Data { get; }

    /// <summary>Null while there is none.</summary>
    public Duel? Duel
    {
        get
        {
            if (Stored is not { } duel || EventPeriod.Moment(Prefs.GetString(_30MinTimer, $"{duel.End30MinTime}")) is not { } end)
                return null;
            var player = duel.CurrentUser.AsPlayer(Prefs);
            var rival = duel.OpponentUser;
            var now = game.Calendar.Now;
            player.ReachScore = Prefs.GetInt(DBKeys.LightningClashScore);
            player.StartScore = Math.Min(player.StartScore, player.ReachScore);

            // An end too far ahead comes from a clock that was turned back: the rival has had all his time.
            var isOver = end <= now || (end - now).TotalMinutes >= duel.TotalMinutes + 1;
            var elapsed = TimeSpan.FromTicks((isOver ? duel.End30MinTime : now.Ticks) - duel.StartDate).TotalSeconds;
            rival.ReachScore = rival.StartScore + Math.Min(MostPoints, Vexo_BotHandler.GetBotScore(elapsed, rival.LevelTime, int.MaxValue));
            return new(player, rival, end, isOver);
        }
    }

    public EventState eventState => Duel?.State ?? EventState.NotActivate;

    /// <summary>Whether this period's free start is used.</summary>
    public bool IsActivateOnceInAWeek =>
        long.TryParse(Prefs.GetString(DBKeys.IsActivateOnceKey), out var ticks)
            && store.CheckEvent_LastupdateTime(EventKeys.ChefBattle, ticks);

    public int Fee => IsActivateOnceInAWeek ? Data.EntryFee : 0;

    /// <summary>One more than the quickest rival has in the end: with fewer levels left a duel may be lost from the start.</summary>
    public int WinsNeeded => 1 + Math.Min(MostPoints, Vexo_BotHandler.GetBotScore(60 * Data.PlayBackTimerTime, Paces[0], int.MaxValue));

    public bool HasLevelsForAnother => levels.AreLeft(WinsNeeded);

    /// <summary>What the duel costs.</summary>
    private string Deed => DeedOf(Stored);

    private SPrefs Prefs => game.SPrefs;

    private LightningClashUsersClass? Stored =>
        store.Read<LightningClashUsersClass>(DBKeys.LightningClashDataKey) is { } duel && IsOpen(duel) ? duel : null;

    /// <summary>Of the stored duel.</summary>
    internal string PrizeDeed => PrizeDeedOf(Stored);

    private readonly GameRoot game;
    private readonly Vexo_CheckEventActivateDeActivate store;
    private readonly PlayerLevels levels;
    private readonly Vexo_BotHandler bots;
    private readonly OpenGames<OpenDuel> duels;

    public Vexo_ChefBattleController(Vexo_EventsStarterController events, Vexo_BotHandler bots, Vexo_ChefBattle_Scriptable data)
    {
        game = events.App.Game;
        levels = events.App.Levels;
        store = events.Store;
        this.bots = bots;
        Data = data;
        game.CloudSave.UserData.Follow(
            EventKeys.ChefBattle, [DBKeys.LightningClashScore], [DBKeys.LightningClashDataKey, _30MinTimer, DBKeys.IsActivateOnceKey]);
        duels = new(game, EventKeys.ChefBattle, "OpenDuels",
            one => IsOpen(one.Duel) ? one.Duel.StartDate : null, one => PrizeDeedOf(one.Duel));
        game.Days.Remember(DBKeys.IsActivateOnceKey);
    }

    public List<int> GetBotTimers(int count) => bots.Deal(count, 0, [.. Paces]);

    /// <summary>Takes the fee and starts a duel, in one write. False with too few coins, with a duel, or outside the period.</summary>
    public bool ActivateLightningClash() => game.Rewards.Claim([], MayStart, () =>
    {
        var now = game.Calendar.Now;
        Prefs.SetInt(DBKeys.LightningClashScore, 0);
        Prefs.SetString(DBKeys.IsActivateOnceKey, $"{game.Days.Now.Ticks}");
        SaveDataKey(new()
        {
            StartDate = now.Ticks,
            End30MinTime = now.AddMinutes(Data.PlayBackTimerTime).Ticks,
            TotalMinutes = Data.PlayBackTimerTime,
            CurrentUser = new LightningClashUser { UserID = GetUserID }.AsPlayer(Prefs),
            OpponentUser = bots.GenerateBotData(new LightningClashUser(), GetBotTimers(1)[0]),
        });
        game.PaidDeeds.Name(Deed);
    }) is not null;

    /// <summary>The fee as it is shown to the player. The save notes whether there is none.</summary>
    public int OfferStart()
    {
        Prefs.SetBool(IsEventStartTypeFree, Fee == 0);
        return Fee;
    }

    public void IncreaseScore(int points = 1) => SetScore((long)Prefs.GetInt(DBKeys.LightningClashScore) + points);

    public void SetScore(long points) => Prefs.InOneWrite(() =>
    {
        Prefs.SetInt(DBKeys.LightningClashScore, (int)Math.Clamp(points, 0, 1_000_000));
        KeepOpen();
    });

    public void ClearDataKey() => Prefs.InOneWrite(() =>
    {
        if (Stored is { } duel) duels.Remove(duel.StartDate);
        Prefs.DeleteKey(DBKeys.LightningClashDataKey);
        Prefs.DeleteKey(_30MinTimer);
    });

    /// <summary>One that is paid may come back with another device's save, and one that was played there may wait for its result.</summary>
    public void CatchUp() => Prefs.InOneWrite(() =>
    {
        duels.CatchUp();
        if (Stored is not null && game.PaidDeeds.IsDone(PrizeDeed)) ClearDataKey();
        if (Stored is not null || duels.All is not [var next, ..]) return;
        SaveDataKey(next.Duel);
        SetScore(next.Score);
    });

    /// <summary>A duel that still runs is decided by the points as they stand.</summary>
    public void EndNow()
    {
        if (eventState != EventState.Running || Stored is not { } duel) return;
        duel.End30MinTime = game.Calendar.Now.Ticks;
        SaveDataKey(duel);
    }

    /// <summary>For testers: the duel has lasted so many minutes, and ends now.</summary>
    public void _CheatSetRemaningTime(int minutes)
    {
        if (Stored is not { } duel) return;
        var now = game.Calendar.Now;
        duels.Remove(duel.StartDate);
        duel.StartDate = now.AddMinutes(-minutes).Ticks;
        duel.End30MinTime = now.Ticks;
        duel.TotalMinutes = minutes;
        SaveDataKey(duel);
    }

    public void _ClearFirstTimeActiveInWeek() => Prefs.DeleteKey(DBKeys.IsActivateOnceKey);

    private static bool IsOpen(LightningClashUsersClass? duel) =>
        duel is { StartDate: > 0, End30MinTime: > 0, IsClaimed: false, CurrentUser.UserID: GetUserID };

    private bool MayStart() =>
        store.IsEventUnlockedAndActive(EventKeys.ChefBattle) && HasLevelsForAnother && Duel is null
            && (Fee == 0 || game.MyDB.Spend(RewardTypes.Coin, Fee));

    private void SaveDataKey(LightningClashUsersClass duel) => Prefs.InOneWrite(() =>
    {
        store.Write(DBKeys.LightningClashDataKey, duel);
        Prefs.SetString(_30MinTimer, $"{duel.End30MinTime}");
        KeepOpen();
    });

    private void KeepOpen()
    {
        if (Stored is { } duel) duels.Put(new(duel, Prefs.GetInt(DBKeys.LightningClashScore)));
    }

    private static string DeedOf(LightningClashUsersClass? duel) => duel is { StartDate: var start }
        ? PaidDeeds.Of(PaidDeeds.OfDay(EventKeys.ChefBattle, new(start)), $"{start}") : EventKeys.ChefBattle;

    private static string PrizeDeedOf(LightningClashUsersClass? duel) => PaidDeeds.Of(DeedOf(duel), "Prize");

    private sealed record OpenDuel(LightningClashUsersClass Duel, int Score);
}
