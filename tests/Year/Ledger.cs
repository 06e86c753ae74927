using System.Runtime.CompilerServices;
using Dornapel.Game;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.MiniGames;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Tests.Year;

/// <summary>
/// Records all rewards of one player across starts and kills. A claim is identified by its payer and by the change that its mark makes in
/// the save. A claim that changes nothing could therefore be repeated, and the same change twice is the same reward twice. Rewards of a
/// write beyond its claims are plain grants, and need one of the <see cref="Occasions"/>.
/// </summary>
internal sealed class Ledger(Action<string> complain, Func<DateTime> now)
{
    private static readonly RewardTypes[] Stocks =
        [.. Enum.GetValues<RewardTypes>().Where(kind => MyDB.IsKept(kind) && !kind.IsMinutes() && kind != RewardTypes.Life)];

    /// <summary>The endless treasure restarts after a rest of twelve hours, and nothing else restarts sooner.</summary>
    private static readonly TimeSpan ShortestRound = TimeSpan.FromHours(11);

    private static readonly string[] OnceADay =
    [
        nameof(DailyRewardLadder), nameof(Vexo_DailyBonusRewardController), nameof(Vexo_VIPPassManager), nameof(Game.App.WelcomeChest),
    ];

    /// <summary>Rewards that are bought, paid for an advertisement, or earned again in each run may be repeated.</summary>
    private static readonly string[] Repeating =
        [nameof(InappRewardMaster), nameof(Rewards.Buy), nameof(Vexo_FreeRewardWatchAdLogic), nameof(Vexo_PlayTimeRewardTimer)];

    /// <summary>All claims that were stored, the latest last.</summary>
    public List<(string Payer, RewardList Rewards)> Paid { get; } = [];

    /// <summary>Counted by the player's days, because a wrong clock repeats a day.</summary>
    private readonly Dictionary<DateOnly, Dictionary<string, DateTime>> marks = [];
    private readonly List<(string Payer, RewardList Rewards, string Mark)> unstored = [];
    private readonly List<RewardDataType> gains = [];
    private Occasions? occasions;
    private (int Level, string Stocks)? held;
    private bool hasHadFirstGift;

    /// <summary>Called when the game has started: the player has the same possessions as at the last write.</summary>
    public void Open(GameRoot game, Occasions occasions)
    {
        this.occasions = occasions;
        game.Rewards.Marked += (rewards, mark) => Marked(game, rewards, mark);
        game.MyDB.Gaining += gains.Add;
        unstored.Clear();
        gains.Clear();
        if (held is null) marks.Clear();
        else if (held != Holdings(game)) complain($"The player had {held} and starts with {Holdings(game)}.");
        hasHadFirstGift = HasFirstGift(game);
        held = Holdings(game);
    }

    /// <summary>Between two steps, every reward that is due has been paid, and nothing else.</summary>
    public void Audit() => occasions?.Audit();

    public void Written(GameRoot game)
    {
        // Once ever, a shortcut gives the welcome chest, even on a day that has had its own.
        var isFirstGift = !hasHadFirstGift && HasFirstGift(game);
        hasHadFirstGift |= isFirstGift;
        if (!marks.TryGetValue(game.Days.Today, out var today)) marks[game.Days.Today] = today = [];
        // A day that was begun offline by a clock that is ahead is replaced by the right one, along with its payments. The game does not
        // wait for a day that is further ahead.
        foreach (var ahead in marks.Keys
            .Where(day => day > game.Days.Today && day <= game.Days.Today.AddDays(Timers.Longest.Days)).ToList())
        {
            foreach (var (key, last) in marks[ahead]) today[key] = last;
            marks.Remove(ahead);
        }
        foreach (var far in marks.Keys.Where(day => day > game.Days.Today).ToList()) marks.Remove(far);
        foreach (var (payer, rewards, mark) in unstored)
        {
            Paid.Add((payer, rewards));
            if (Repeating.Contains(payer) || (isFirstGift && payer == nameof(Game.App.WelcomeChest))) continue;
            if (mark == "") complain($"{payer} pays and marks nothing: {rewards}");
            var (key, pause) = OnceADay.Contains(payer) ? (payer, TimeSpan.MaxValue) : ($"{payer} {mark}", ShortestRound);
            if (mark != "" && today.TryGetValue(key, out var last) && now() - last < pause)
                complain($"{payer} pays twice: {rewards}, first on {last:g}");
            today[key] = now();
        }
        RewardList gained = [.. gains], claimed = [.. unstored.SelectMany(claim => claim.Rewards)];
        // Lives refill by themselves, but only up to a limit.
        var plain = gains.Concat(claimed).Select(one => one.SelectRewardType).Distinct()
            .Where(kind => MyDB.IsKept(kind) && kind != RewardTypes.Life)
            .Select(kind => new RewardDataType(kind, gained.AmountOf(kind) - claimed.AmountOf(kind)));
        occasions!.Stored(
            [.. plain.Where(one => one.Amount != 0)], [.. unstored.Select(claim => claim.Payer)], game.MyDB.CurrentLevel > held?.Level);
        unstored.Clear();
        gains.Clear();
        if (held is { Level: var level } && game.MyDB.CurrentLevel - level is not (0 or 1))
            complain($"The level goes from {level} to {game.MyDB.CurrentLevel}.");
        // A save that was deleted, or replaced by another, starts a new record.
        held = game.CloudSave.Swap.IsReady ? null : Holdings(game);
    }

    private static bool HasFirstGift(GameRoot game) => new Game.App.FirstInfLifeRewardCollector(game).IsRewardCollected;

    private void Marked(GameRoot game, RewardList rewards, Action mark)
    {
        if (rewards.Count == 0) return;
        unstored.Add((PayerOf(mark), rewards, string.Join(' ', game.Preferences.Changes.Order())));
    }

    private static (int, string) Holdings(GameRoot game) =>
        (game.MyDB.CurrentLevel, string.Join(", ", Stocks.Select(kind => $"{game.MyDB.GetRewardData(kind)} {kind}")));

    private static string PayerOf(Action mark)
    {
        if (mark.Method.Name.StartsWith($"<{nameof(Rewards.Buy)}>", StringComparison.Ordinal)) return nameof(Rewards.Buy);
        var owner = mark.Target?.GetType().GetField("<>4__this")?.GetValue(mark.Target) ?? mark.Target;
        var type = owner?.GetType() ?? mark.Method.DeclaringType!;
        while (type.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false)) type = type.DeclaringType!;
        return type.GenericTypeArguments is [var record] ? (record.DeclaringType ?? record).Name : type.Name;
    }
}
