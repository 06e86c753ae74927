using System.Runtime.CompilerServices;
using Dornapel.Game;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.MiniGames;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Tests.Year;

/// <summary>
/// Records all rewards of one player across starts and kills, and complains of those that are paid twice. A claim is recognised by its
/// payer and by what it changes in the save: the same change twice is the same reward twice. Rewards that are paid without a claim need one
/// of the <see cref="Occasions"/>.
/// </summary>
internal sealed class Ledger(Action<string> complain, Func<DateTime> now)
{
    private static readonly RewardTypes[] Stocks =
        [.. Enum.GetValues<RewardTypes>().Where(kind => MyDB.IsKept(kind) && !kind.IsMinutes() && kind != RewardTypes.Life)];

    /// <summary>The endless treasure repeats its rewards after a break of twelve hours, and no other payer does so sooner.</summary>
    private static readonly TimeSpan MinTimeToRepeat = TimeSpan.FromHours(11);

    private static readonly string[] OnceADay =
    [
        nameof(DailyRewardLadder), nameof(Vexo_DailyBonusRewardController), nameof(Vexo_VIPPassManager), nameof(Game.App.WelcomeChest),
    ];

    /// <summary>Rewards that are bought, paid for an advertisement, or earned again in each run may be repeated.</summary>
    private static readonly string[] Repeating =
        [nameof(InappRewardMaster), nameof(Rewards.Buy), nameof(Vexo_FreeRewardWatchAdLogic), nameof(Vexo_PlayTimeRewardTimer)];

    /// <summary>All claims that were stored, the latest last.</summary>
    public List<(string Payer, RewardList Rewards)> Paid { get; } = [];

    /// <summary>
    /// The time at which each claim was last stored, by the player's day and by the claim's key. Days are counted as the player sees them,
    /// because a wrong clock repeats a day.
    /// </summary>
    private readonly Dictionary<DateOnly, Dictionary<string, DateTime>> marks = [];
    private readonly List<(string Payer, RewardList Rewards, string Mark)> unstored = [];
    private readonly List<RewardDataType> gains = [];
    private Occasions? occasions;
    private (int Level, string Stocks)? holdings;
    private bool hasHadFirstGift;

    /// <summary>Called when the game has started: the player has the same possessions as at the last write.</summary>
    public void Open(GameRoot game, Occasions occasions)
    {
        this.occasions = occasions;
        game.Rewards.Marked += (rewards, mark) => Marked(game, rewards, mark);
        game.MyDB.Gaining += gains.Add;
        unstored.Clear();
        gains.Clear();
        if (holdings is null) marks.Clear();
        else if (holdings != HoldingsOf(game)) complain($"The player had {holdings} and starts with {HoldingsOf(game)}.");
        hasHadFirstGift = HasFirstGift(game);
        holdings = HoldingsOf(game);
    }

    /// <summary>Between two steps, every reward that is due has been paid, and nothing else.</summary>
    public void Audit() => occasions?.Audit();

    /// <summary>Called after each write to the store: checks what it has paid.</summary>
    public void Written(GameRoot game)
    {
        // Once ever, a shortcut gives the welcome chest, even on a day that has had its own.
        var isFirstGift = !hasHadFirstGift && HasFirstGift(game);
        hasHadFirstGift |= isFirstGift;

        var today = MarksOfToday(game.Days.Today);
        foreach (var (payer, rewards, mark) in unstored)
        {
            Paid.Add((payer, rewards));
            if (Repeating.Contains(payer) || (isFirstGift && payer == nameof(Game.App.WelcomeChest))) continue;
            // Such a claim could be repeated for ever.
            if (mark == "") complain($"{payer} pays and marks nothing: {rewards}");
            CheckRepetition(today, payer, rewards, mark);
        }

        occasions!.Stored(PlainRewards(), [.. unstored.Select(claim => claim.Payer)], game.MyDB.CurrentLevel > holdings?.Level);
        unstored.Clear();
        gains.Clear();

        if (holdings is { Level: var level } && game.MyDB.CurrentLevel - level is not (0 or 1))
            complain($"The level goes from {level} to {game.MyDB.CurrentLevel}.");
        // A save that was deleted, or replaced by another, starts a new record.
        holdings = game.CloudSave.Swap.IsReady ? null : HoldingsOf(game);
    }

    private static bool HasFirstGift(GameRoot game) => new Game.App.FirstInfLifeRewardCollector(game).IsRewardCollected;

    private Dictionary<string, DateTime> MarksOfToday(DateOnly today)
    {
        if (!marks.TryGetValue(today, out var marksOfToday))
        {
            marksOfToday = [];
            marks[today] = marksOfToday;
        }

        // A day that was begun offline by a clock that is ahead is replaced by the right one, along with its payments. The game does not
        // wait for a day that is further ahead.
        var lastAhead = today.AddDays(Timers.Longest.Days);
        foreach (var day in marks.Keys.Where(day => day > today).ToList())
        {
            if (day <= lastAhead)
                foreach (var (key, last) in marks[day]) marksOfToday[key] = last;
            marks.Remove(day);
        }

        return marksOfToday;
    }

    private void CheckRepetition(Dictionary<string, DateTime> today, string payer, RewardList rewards, string mark)
    {
        var isDaily = OnceADay.Contains(payer);
        var key = isDaily ? payer : $"{payer} {mark}";
        var minPause = isDaily ? TimeSpan.MaxValue : MinTimeToRepeat;
        if (mark != "" && today.TryGetValue(key, out var last) && now() - last < minPause)
            complain($"{payer} pays twice: {rewards}, first on {last:g}");
        today[key] = now();
    }

    /// <summary>The rewards of the current write beyond its claims. Lives are left out, because they refill by themselves.</summary>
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
        // The claim's delegate belongs to the payer, or to a class that the compiler has made for it.
        if (mark.Method.Name.StartsWith($"<{nameof(Rewards.Buy)}>", StringComparison.Ordinal)) return nameof(Rewards.Buy);
        var owner = mark.Target?.GetType().GetField("<>4__this")?.GetValue(mark.Target) ?? mark.Target;
        var type = owner?.GetType() ?? mark.Method.DeclaringType!;
        while (type.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false)) type = type.DeclaringType!;
        return type.GenericTypeArguments is [var record] ? (record.DeclaringType ?? record).Name : type.Name;
    }
}
