using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Competitive;

/// <summary>
/// The duel: for some minutes, the player scores with every won level and the rival with time. A duel that has started stays until its
/// result is claimed, even if its period ends.
/// </summary>
public sealed class Vexo_ChefBattleController
{
    /// <summary>The id of the player in every stored duel.</summary>
    public const string GetUserID = "GuestID";

    /// <summary>The key under which the duel's end is stored, whatever the duel's length.</summary>
    public const string _30MinTimer = nameof(_30MinTimer);
    private const string IsEventStartTypeFree = "EventStartTypeFree";
    private const int MaxPoints = 100;

    /// <summary>The seconds that a rival needs for a point, from the fastest rival to the slowest.</summary>
    private static readonly int[] Paces = [150, 160, 170, 180, 200, 220, 230, 240, 260, 280, 310];

    public Vexo_ChefBattle_Scriptable Data { get; }

    /// <summary>Null if there is no duel.</summary>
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

            // An end too far in the future means that the clock was turned back. The rival then gets the points of the whole duel.
            var isOver = end <= now || (end - now).TotalMinutes >= duel.TotalMinutes + 1;
            var countedUntil = isOver ? duel.End30MinTime : now.Ticks;
            var elapsed = TimeSpan.FromTicks(countedUntil - duel.StartDate).TotalSeconds;
            var points = Vexo_BotHandler.GetBotScore(elapsed, rival.LevelTime, maxSeconds: int.MaxValue);
            rival.ReachScore = rival.StartScore + Math.Min(MaxPoints, points);
            return new(player, rival, end, isOver);
        }
    }

    public EventState eventState => Duel?.State ?? EventState.NotActivate;

    /// <summary>Whether the free start of this period has been used.</summary>
    public bool IsActivateOnceInAWeek =>
        long.TryParse(Prefs.GetString(DBKeys.IsActivateOnceKey), out var ticks)
            && store.CheckEvent_LastupdateTime(EventKeys.ChefBattle, ticks);

    public int Fee => IsActivateOnceInAWeek ? Data.EntryFee : 0;

    /// <summary>
    /// One more than the final score of the fastest rival. With fewer levels left, the player might have no chance from the start.
    /// </summary>
    public int WinsNeeded
    {
        get
        {
            var fastestPace = Paces[0];
            var rivalScore = Vexo_BotHandler.GetBotScore(60 * Data.PlayBackTimerTime, fastestPace, maxSeconds: int.MaxValue);
            return 1 + Math.Min(MaxPoints, rivalScore);
        }
    }

    public bool HasLevelsForDuel => levels.AreLeft(WinsNeeded);

    /// <summary>The key of the duel's fee in <see cref="PaidDeeds"/>.</summary>
    private string Deed => DeedOf(Stored);

    private SPrefs Prefs => game.SPrefs;

    private LightningClashUsersClass? Stored =>
        store.Read<LightningClashUsersClass>(DBKeys.LightningClashDataKey) is { } duel && IsOpen(duel) ? duel : null;

    /// <summary>The key of the stored duel's prize in <see cref="PaidDeeds"/>.</summary>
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
            EventKeys.ChefBattle,
            numbers: [DBKeys.LightningClashScore],
            texts: [DBKeys.LightningClashDataKey, _30MinTimer, DBKeys.IsActivateOnceKey]);
        duels = new(game, EventKeys.ChefBattle, "OpenDuels",
            idOf: open => IsOpen(open.Duel) ? open.Duel.StartDate : null, claimOf: open => PrizeDeedOf(open.Duel));
        game.Days.Remember(DBKeys.IsActivateOnceKey);
    }

    public List<int> GetBotTimers(int count) => bots.Deal(count, centre: 0, [.. Paces]);

    /// <summary>Takes the fee and starts a duel in one write. Returns false if no duel can start now, or if the player can't pay.</summary>
    public bool ActivateLightningClash() => game.Rewards.Claim(rewards: [], TryPayFee, () =>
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
        game.PaidDeeds.SetDeed(Deed);
    }) is not null;

    /// <summary>Returns the fee to show to the player, and stores whether the start is free.</summary>
    public int OfferStart()
    {
        Prefs.SetBool(IsEventStartTypeFree, Fee == 0);
        return Fee;
    }

    public void IncreaseScore(int points = 1) => SetScore((long)Prefs.GetInt(DBKeys.LightningClashScore) + points);

    public void SetScore(long points) => Prefs.InOneWrite(() =>
    {
        Prefs.SetInt(DBKeys.LightningClashScore, (int)Math.Clamp(points, 0, 1_000_000));
        StoreForOtherDevices();
    });

    public void ClearDataKey() => Prefs.InOneWrite(() =>
    {
        if (Stored is { } duel) duels.Remove(duel.StartDate);
        Prefs.DeleteKey(DBKeys.LightningClashDataKey);
        Prefs.DeleteKey(_30MinTimer);
    });

    /// <summary>
    /// Removes the duel if its prize was paid on another device. If there is no duel, loads an unclaimed one from another device.
    /// </summary>
    public void CatchUp() => Prefs.InOneWrite(() =>
    {
        duels.CatchUp();
        if (Stored is not null && game.PaidDeeds.IsDone(PrizeDeed)) ClearDataKey();
        if (Stored is not null || duels.All is not [var next, ..]) return;
        SaveDataKey(next.Duel);
        SetScore(next.Score);
    });

    /// <summary>Ends a running duel with the current score.</summary>
    public void EndNow()
    {
        if (eventState != EventState.Running || Stored is not { } duel) return;
        duel.End30MinTime = game.Calendar.Now.Ticks;
        SaveDataKey(duel);
    }

    /// <summary>Ends the duel for testers, as if it had lasted this many minutes.</summary>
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

    /// <summary>Takes the fee. Returns false if no duel can start now, or if the player can't pay.</summary>
    private bool TryPayFee()
    {
        if (!store.IsEventUnlockedAndActive(EventKeys.ChefBattle) || !HasLevelsForDuel || Duel is not null) return false;
        return Fee == 0 || game.MyDB.Spend(RewardTypes.Coin, Fee);
    }

    private void SaveDataKey(LightningClashUsersClass duel) => Prefs.InOneWrite(() =>
    {
        store.Write(DBKeys.LightningClashDataKey, duel);
        Prefs.SetString(_30MinTimer, $"{duel.End30MinTime}");
        StoreForOtherDevices();
    });

    private void StoreForOtherDevices()
    {
        if (Stored is { } duel) duels.Put(new(duel, Prefs.GetInt(DBKeys.LightningClashScore)));
    }

    private static string DeedOf(LightningClashUsersClass? duel) => duel is null
        ? EventKeys.ChefBattle
        : PaidDeeds.Of(PaidDeeds.OfDay(EventKeys.ChefBattle, new(duel.StartDate)), $"{duel.StartDate}");

    private static string PrizeDeedOf(LightningClashUsersClass? duel) => PaidDeeds.Of(DeedOf(duel), "Prize");

    private sealed record OpenDuel(LightningClashUsersClass Duel, int Score);
}
