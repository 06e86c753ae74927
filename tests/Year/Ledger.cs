using System.Runtime.CompilerServices;
using Dornapel.Game;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.MiniGames;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Tests.Year;

/// <summary>
/// Records all rewards of one player, even if the game is restarted or killed, and complains of those that are paid twice. A claim is
/// recognised by its payer and by what it changes in the save: the same change twice is the same reward twice. Rewards that are paid
/// without a claim need one of the <see cref="Occasions"/>.
/// </summary>
internal sealed class Ledger(Action<string> complain, Func<DateTime> now)
{
    private static readonly RewardTypes[] Stocks =
        [.. Enum.GetValues<RewardTypes>().Where(kind => MyDB.IsKept(kind) && !kind.IsMinutes() && kind != RewardTypes.Life)];

    /// <summary>A little less than the break of the endless treasure, which repeats its rewards sooner than any other payer.</summary>
    private static readonly TimeSpan MinTimeToRepeat = TimeSpan.FromHours(11);

    private static readonly string[] OnceADay =
    [
        nameof(DailyRewardLadder), nameof(Vexo_DailyBonusRewardController), nameof(Vexo_VIPPassManager), nameof(Game.App.WelcomeChest),
    ];

    /// <summary>
    /// Payers that may repeat a reward, because it is bought, paid for an advertisement, or earned again in each run of the game.
    /// </summary>
    private static readonly string[] Repeating =
        [nameof(InappRewardMaster), nameof(Rewards.Buy), nameof(Vexo_FreeRewardWatchAdLogic), nameof(Vexo_PlayTimeRewardTimer)];

    /// <summary>All claims that were stored, the latest last.</summary>
    public List<(string Payer, RewardList Rewards)> Paid { get; } = [];

    /// <summary>The time at which each claim was last stored, by the day in the game and by the claim's key.</summary>
    private readonly Dictionary<DateOnly, Dictionary<string, DateTime>> payTimes = [];

    /// <summary>The claims of the current write. Each is known by the keys that it changes in the save.</summary>
    private readonly List<(string Payer, RewardList Rewards, string Changes)> unstored = [];
    private readonly List<RewardDataType> gains = [];
    private Occasions? occasions;

    /// <summary>The player's possessions at the last write. Null if the save is new, and may be paid everything again.</summary>
    private (int Level, string Stocks)? holdings;
    private bool hasHadFirstGift;

    /// <summary>Starts to watch a game that has just started. Its player must have the same possessions as at the last write.</summary>
    public void Open(GameRoot game, Occasions occasions)
    {
        this.occasions = occasions;
        game.Rewards.Marked += (rewards, mark) => Marked(game, rewards, mark);
        game.MyDB.Gaining += gains.Add;
        unstored.Clear();
        gains.Clear();
        if (holdings is null) payTimes.Clear();
        else if (holdings != HoldingsOf(game)) complain($"The player had {holdings} and starts with {HoldingsOf(game)}.");
        hasHadFirstGift = HasFirstGift(game);
        holdings = HoldingsOf(game);
    }

    /// <summary>Called after each step. Complains of rewards without a reason, and of promised ones that were not paid.</summary>
    public void Audit() => occasions?.Audit();

    /// <summary>Called after each write to the save. Checks the rewards that it has paid.</summary>
    public void Written(GameRoot game)
    {
        // The player's first gift is paid as a welcome chest, even on a day that has already had one.
        var isFirstGift = !hasHadFirstGift && HasFirstGift(game);
        hasHadFirstGift |= isFirstGift;

        var timesOfToday = PayTimesOf(game.Days.Today);
        foreach (var (payer, rewards, changes) in unstored)
        {
            Paid.Add((payer, rewards));
            if (Repeating.Contains(payer) || (isFirstGift && payer == nameof(Game.App.WelcomeChest))) continue;
            // A claim that changes nothing in the save could be repeated for ever.
            if (changes == "") complain($"{payer} pays {rewards}, but marks nothing.");
            CheckRepetition(timesOfToday, payer, rewards, changes);
        }

        var isLevelUp = game.MyDB.CurrentLevel > holdings?.Level;
        occasions!.Stored(PlainRewards(), [.. unstored.Select(claim => claim.Payer)], isLevelUp);
        unstored.Clear();
        gains.Clear();

        if (holdings is { Level: var level } && game.MyDB.CurrentLevel - level is not (0 or 1))
            complain($"The level goes from {level} to {game.MyDB.CurrentLevel}.");
        // A save that was deleted, or replaced by another, starts a new record.
        holdings = game.CloudSave.Swap.IsReady ? null : HoldingsOf(game);
    }

    private static bool HasFirstGift(GameRoot game) => new Game.App.FirstInfLifeRewardCollector(game).IsRewardCollected;

    private Dictionary<string, DateTime> PayTimesOf(DateOnly today)
    {
        if (!payTimes.TryGetValue(today, out var timesOfToday))
        {
            timesOfToday = [];
            payTimes[today] = timesOfToday;
        }

        // Later days come from a clock that was ahead. Their payments now count as today's, but those of days that are too far ahead are
        // forgotten, as in the game.
        var lastRememberedDay = today.AddDays(Timers.Longest.Days);
        foreach (var day in payTimes.Keys.Where(day => day > today).ToList())
        {
            if (day <= lastRememberedDay)
                foreach (var (key, last) in payTimes[day]) timesOfToday[key] = last;
            payTimes.Remove(day);
        }

        return timesOfToday;
    }

    private void CheckRepetition(Dictionary<string, DateTime> timesOfToday, string payer, RewardList rewards, string changes)
    {
        var isDaily = OnceADay.Contains(payer);
        var key = isDaily ? payer : $"{payer} {changes}";
        // A daily payer never pays twice in one day.
        var minPause = isDaily ? TimeSpan.MaxValue : MinTimeToRepeat;
        if (changes != "" && timesOfToday.TryGetValue(key, out var last) && now() - last < minPause)
            complain($"{payer} pays twice: {rewards}, first on {last:g}");
        timesOfToday[key] = now();
    }

    /// <summary>The rewards of the current write that are in no claim. Lives are left out, because they refill by themselves.</summary>
    private RewardList PlainRewards()
    {
        RewardList gained = [.. gains];
        RewardList claimed = [.. unstored.SelectMany(claim => claim.Rewards)];
        var kinds = gained.Concat(claimed).Select(reward => reward.SelectRewardType).Distinct()
            .Where(kind => MyDB.IsKept(kind) && kind != RewardTypes.Life);
        return
        [
            .. from kind in kinds
               let amount = gained.AmountOf(kind) - claimed.AmountOf(kind)
               where amount != 0
               select new RewardDataType(kind, amount),
        ];
    }

    private void Marked(GameRoot game, RewardList rewards, Action mark)
    {
        if (rewards.Count == 0) return;
        unstored.Add((PayerOf(mark), rewards, string.Join(' ', game.Preferences.Changes.Order())));
    }

    private static (int, string) HoldingsOf(GameRoot game) =>
        (game.MyDB.CurrentLevel, string.Join(", ", Stocks.Select(kind => $"{game.MyDB.GetRewardData(kind)} {kind}")));

    private static string PayerOf(Action mark)
    {
        if (mark.Method.Name.StartsWith($"<{nameof(Rewards.Buy)}>", StringComparison.Ordinal)) return nameof(Rewards.Buy);
        // The claim's delegate belongs to the payer, or to a class that the compiler has made for it.
        var owner = mark.Target?.GetType().GetField("<>4__this")?.GetValue(mark.Target) ?? mark.Target;
        var type = owner?.GetType() ?? mark.Method.DeclaringType!;
        while (type.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false)) type = type.DeclaringType!;
        // A generic payer takes the name of the class that its type argument belongs to.
        return type.GenericTypeArguments is [var record] ? (record.DeclaringType ?? record).Name : type.Name;
    }
}
