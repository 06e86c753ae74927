using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Season;
using Dornapel.Game.Foundation;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;

namespace Dornapel.Tests.Year;

/// <summary>
/// All for which one run of the game pays without a claim: a won level, its fireworks, a watched advertisement, the last step of a
/// ladder, and a lesson that lends a booster. Each pays once and what it has promised; nothing else pays at all.
/// </summary>
internal sealed class Occasions
{
    private readonly GameApp app;
    private readonly Action<string> complain;
    private readonly Findings findings;
    private readonly List<(double At, RewardList Rewards)> unexplained = [];
    private (MyCandyLevelMaster Play, int Coins)? fireworks;
    private bool isAdWatched;
    private bool hearsAds;
    private double claimedAt = -1;

    private double Now => app.Game.Clocks.Real.Now;

    public Occasions(GameApp app, Action<string> complain, Findings findings)
    {
        (this.app, this.complain, this.findings) = (app, complain, findings);
        app.Ui.PanelOpened.Listen(panel =>
        {
            if (panel is not HouseAd) return;
            isAdWatched = true;
            if (!hearsAds) app.Ads.Provider!.Events.Listen(Hear);
            hearsAds = true;
        });
    }

    /// <param name="plain">What a write has given beyond its claims.</param>
    public void Stored(RewardList plain, IReadOnlyList<string> payers, bool isNextLevel)
    {
        if (payers.Count > 0) claimedAt = Now;
        if (app.Scene.Play is { State.Reward: { } reward } play && play != fireworks?.Play)
        {
            fireworks = (play, play.Goals.Coins?.ExtraCoinAmount ?? 0);
            if (!Is(plain, [new(RewardTypes.Star, reward.Stars), new(RewardTypes.Coin, reward.Coins)]) || !isNextLevel)
                complain($"A win that promises {reward} pays {plain}{(isNextLevel ? "" : ", and leads to no other level")}.");
            findings.Count("paid for a win");
        }
        else if (isNextLevel) complain("The player has reached a level without a win.");
        else if (plain.Count == 0) return;
        else if (fireworks is var (won, paid) && won.Goals.Coins?.ExtraCoinAmount - paid is > 0 and var more
            && Is(plain, [new(RewardTypes.Coin, more)])) fireworks = (won, paid + more);
        else if (IsGrandPrize(plain, payers)) findings.Count("paid as a grand prize");
        else if (IsLent(plain)) findings.Count("paid for a lesson");
        else unexplained.Add((Now, plain));
    }

    public void Audit()
    {
        foreach (var (_, rewards) in unexplained) complain($"The player gets {rewards} for nothing.");
        unexplained.Clear();
        if (fireworks is var (won, paid) && won.Goals.Coins?.ExtraCoinAmount > paid)
            complain("The fireworks show coins that are not paid.");
    }

    private static bool Is(RewardList paid, RewardList promised) =>
        paid.Concat(promised).All(one => paid.AmountOf(one.SelectRewardType) == promised.AmountOf(one.SelectRewardType));

    private bool IsGrandPrize(RewardList plain, IReadOnlyList<string> payers) => app.Find<EventsFeature>()?.Events is { } events
        && new LadderEvent?[] { events.GetEvent<Vexo_BoosterFeastEvent>(), events.GetEvent<GrannyMissions>() }.Any(ladder =>
            ladder is { Current: null } or { CurrentCompletedSteps: 0 } && payers.Contains(ladder.GetType().Name)
            && Is(plain, ladder.JackpotReward));

    private bool IsLent(RewardList plain) => plain is [{ Amount: 1, SelectRewardType: var kind }]
        && Booster.Of(kind)?.UnlockLevel == app.Game.MyDB.CurrentLevel && app.Game.MyDB.GetRewardData(kind) == 1;

    // It comes right after the pay.
    private void Hear((AdType Format, AdEvent What) news)
    {
        if (news.What != AdEvent.UserRewardEarned) return;
        if (!isAdWatched) complain("An advertisement pays twice.");
        isAdWatched = false;
        var isPaid = unexplained is [.., var last] && last.At == Now;
        if (isPaid) unexplained.RemoveAt(unexplained.Count - 1);
        var place = app.Ads.Provider!.Rewarded.CurrentWatchAdType;
        findings.Count(isPaid || claimedAt == Now ? $"paid for an advertisement: {place}" : $"no stock for an advertisement: {place}");
    }
}
