using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>
/// The rules of the secret box. In each step the player picks a cloche and wins the reward under it. The rewards won so far are called
/// the board. After any step, the player can collect the board and leave. Coal, which is shown as a bomb, stops the game: a player who
/// doesn't continue loses the board. Every pick is stored before it is shown, so an interrupted game continues where it was.
/// </summary>
public sealed class Vexo_SecretBoxController : Vexo_IBasicEvent
{
    private const string LastFreeDay = "SecretBox_LastFreeDay";
    private const string LastFreeYear = "SecretBox_LastFreeYear";
    private const string UsedFreeToday = "SecretBox_UsedFreeToday";
    private const string PaidEntries = "totalTimeRetryUsed";
    private const string FreeChanceUsed = "isFreeChanceUsed";
    private const string HintsRead = "SecretBox_HintsRead";

    public SecretBoxData Data { get; }

    /// <summary>
    /// The game in play, or null between two games. Once it is over, a game that another device has left open comes next.
    /// </summary>
    public SecretBoxGame? Current { get; private set; }

    public bool isDailyFreeAvalible => IsOffered && !Prefs.GetBool(UsedFreeToday);

    /// <summary>The price of the next game.</summary>
    public int EntryAmount => isDailyFreeAvalible ? 0 : PriceAt(Data.EntryPrice, Prefs.GetInt(PaidEntries));

    /// <summary>The price of the next continue. The player's very first continue is free.</summary>
    public int currentContinueAmount => Prefs.GetBool(FreeChanceUsed) ? PriceAt(Data.ContinuePrice, Current?.totalTimeRetryUsed ?? 0) : 0;

    /// <summary>Whether the player has seen the hints.</summary>
    public bool IsExplained
    {
        get => Prefs.GetBool(HintsRead);
        set => Prefs.SetBool(HintsRead, value);
    }

    public bool IsGrandPrizeWon => Current?.currentStep >= Data.MyRewardData.Count;

    public override bool HasClaimAvailable => isDailyFreeAvalible || Current is not null;

    public override bool IsRewardWaiting => IsGrandPrizeWon;

    protected override EventStatus Status => HasClaimAvailable ? base.Status : EventStatus.completedAndCollected;

    private SPrefs Prefs => Game.SPrefs;

    private readonly OpenGames<SecretBoxGame> games;

    public Vexo_SecretBoxController(Vexo_EventsStarterController events, SecretBoxData data) : base(events, EventKeys.SecretBox)
    {
        Data = data;
        thisEvent.eventInviteMessage = "SecretBox/Invite";
        thisEvent.eventCollectMessage = "SecretBox/Invite";
        games = new(Game, EventName, "SecretBox_Games", idOf: game => game.StartDate, claimOf: ClaimOf);
        Game.CloudSave.UserData.Follow(
            EventName, numbers: [LastFreeYear, LastFreeDay, PaidEntries], switches: [UsedFreeToday, FreeChanceUsed, HintsRead]);
        Game.Days.Remember(LastFreeDay, LastFreeYear, UsedFreeToday, PaidEntries);
    }

    public override void InitializeBasicEvent()
    {
        games.CatchUp();
        var open = games.All;
        // The game in play stays, even if other open games wait.
        Current = open.FirstOrDefault(game => game.StartDate == Current?.StartDate) ?? open.FirstOrDefault();
        if (IsOffered) CheckDailyFreeAvailability();
    }

    /// <summary>
    /// Begins a game, free or for its price, unless one is in play already. Returns false if the player has too few coins, or the event is
    /// over.
    /// </summary>
    public bool OnPlayButtonClicked()
    {
        if (Current is not null) return true;
        if (!IsOffered) return false;
        return Pay(EntryAmount, () =>
        {
            var isFree = isDailyFreeAvalible;
            if (isFree) Prefs.SetBool(UsedFreeToday, true);
            else Prefs.SetInt(PaidEntries, Prefs.GetInt(PaidEntries) + 1);

            // Today's free game has the same StartDate on all devices, so that it counts only once.
            var todaysFreeGame = new SecretBoxGame { StartDate = Game.Days.Now.Date.Ticks };
            // A wrong clock can allow a second free game of the same date. With the same StartDate, it would count as claimed already.
            var isFirstFreeGame = isFree && !Game.PaidDeeds.IsDone(ClaimOf(todaysFreeGame));
            Save(isFirstFreeGame ? todaysFreeGame : new() { StartDate = Game.Calendar.Now.Ticks });
        });
    }

    /// <summary>Fills the cloches of the first step.</summary>
    public void Begin()
    {
        if (Current is { currentStep: 0, randomizedWithFixData.Count: 0 } game) Save(game with { randomizedWithFixData = Draw(step: 0) });
    }

    /// <returns>The reward under the cloche, or null if it can't be picked now.</returns>
    public RewardDataType? ClickedOnGift(int index)
    {
        if (Current is not { IsStopped: false } game || index == game.IndexOfCoalGift || index >= game.randomizedWithFixData.Count)
            return null;

        var found = game.randomizedWithFixData[index];
        if (found.SelectRewardType == RewardTypes.Coal)
        {
            Save(game with { IndexOfCoalGift = index, IsStopped = true });
            return found;
        }

        var step = game.currentStep + 1;
        var isLast = step >= Data.MyRewardData.Count;
        RewardList board = isLast ? [.. game.Board, found, new(RewardTypes.Coin, Data.GrandPrizeAmount)] : [.. game.Board, found];
        Save(game with
        {
            currentStep = step,
            Board = board.Summed(),
            IndexOfCoalGift = null,
            randomizedWithFixData = isLast ? [] : Draw(step),
        });
        return found;
    }

    /// <summary>Pays for a continue. Returns false if the player has too few coins, or if no coal has stopped the game.</summary>
    public bool ContinueAndRetry()
    {
        if (Current is not { IsStopped: true } game) return false;
        var price = currentContinueAmount;
        return Pay(price, () =>
        {
            Prefs.SetBool(FreeChanceUsed, true);
            var paidContinues = game.totalTimeRetryUsed + (price > 0 ? 1 : 0);
            Save(game with { IsStopped = false, totalTimeRetryUsed = paidContinues });
        });
    }

    /// <summary>Continues after an advertisement. Works once in a game.</summary>
    public bool WatchAdToContinue()
    {
        if (Current is not { IsStopped: true, isWatchAdUsed: false } game) return false;
        Save(game with { IsStopped = false, isWatchAdUsed = true });
        return true;
    }

    /// <summary>Ends the game and pays its board. Returns null while coal has stopped the game.</summary>
    public Granted? CollectAndQuit() => Game.Rewards.Claim(Current?.Board ?? [], () => Current is { IsStopped: false }, () =>
    {
        Game.PaidDeeds.SetDeed(ClaimOf(Current!));
        GiveUp();
    });

    /// <summary>Ends the game. Its board isn't paid here.</summary>
    public void GiveUp()
    {
        if (Current is not { } game) return;
        games.Remove(game.StartDate);
        Current = null;
        Prefs.AfterWrite(SetStatus);
    }

    private static int PriceAt(IReadOnlyList<int> prices, int used) => prices[Math.Clamp(used, 0, prices.Count - 1)];

    private void CheckDailyFreeAvailability()
    {
        var today = Game.Days.Today;
        var last = (Year: Prefs.GetInt(LastFreeYear, -1), Day: Prefs.GetInt(LastFreeDay, -1));
        if (last == (today.Year, today.DayOfYear)) return;
        // A stored day later than today comes from a wrong clock, and brings no new free game.
        var isNewDay = last.CompareTo((today.Year, today.DayOfYear)) < 0;
        Prefs.SetInt(LastFreeDay, today.DayOfYear);
        Prefs.SetInt(LastFreeYear, today.Year);
        if (!isNewDay) return;
        Prefs.DeleteKey(PaidEntries);
        Prefs.SetBool(UsedFreeToday, false);
    }

    private bool Pay(int coins, Action apply)
    {
        if (coins == 0) return Game.Rewards.Claim(rewards: [], isDue: () => true, ApplyAndMark) is not null;
        return Game.Rewards.Buy(coins, rewards: [], ApplyAndMark) is not null;

        void ApplyAndMark()
        {
            apply();
            Game.PaidDeeds.SetDeed(DeedOf(Current!));
        }
    }

    /// <summary>The deed under which the price of the game is noted.</summary>
    private string DeedOf(SecretBoxGame game) =>
        PaidDeeds.Of(PaidDeeds.OfDay(EventName, new(game.StartDate)), $"{game.StartDate}");

    /// <summary>The deed under which the payment of the game's board is noted.</summary>
    private string ClaimOf(SecretBoxGame game) => PaidDeeds.Of(DeedOf(game), nameof(game.Board));

    private List<RewardDataType> Draw(int step) => Data.MyRewardData[step].FillRandomRewardInGift(Game.DiceFor("secret box"));

    private void Save(SecretBoxGame game)
    {
        Current = game;
        games.Put(game);
        Prefs.AfterWrite(SetStatus);
    }
}
