using Dornapel.Game.App;
using Dornapel.Game.Events.DailyQuests;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Season;
using Dornapel.Game.Foundation;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Tests.Year;

/// <summary>
/// Checks the rewards that are paid without a claim. The only occasions for them are a won level, its fireworks, a watched
/// advertisement, the last step of a ladder, and a lesson that lends a booster. Each pays once, exactly as promised.
/// </summary>
internal sealed class Occasions
{
    /// <summary>
    /// These may reward an advertisement with something that the <see cref="Ledger"/> doesn't count: lives, moves, a spin, a second chance
    /// or another quest.
    /// </summary>
    private static readonly string[] PayingInKind =
    [
        "MainHeartPanel", "MovesWatchAdd", "OutOfMovePopUp", "LevelStartExtraMovePopup", "Vexo_SpinWheelView",
        "Vexo_SecretBoxGameOverPanel", "Vexo_DailyQuestCard",
    ];

    private readonly GameApp app;
    private readonly Action<string> complain;
    private readonly Findings findings;
    private readonly List<RewardList> unexplained = [];
    private int claims;

    /// <summary>The last won level, and the number of its extra coins that have been paid.</summary>
    private (MyCandyLevelMaster Play, int PaidCoins)? lastWin;

    public Occasions(GameApp app, Action<string> complain, Findings findings)
    {
        this.app = app;
        this.complain = complain;
        this.findings = findings;
        app.SceneController.Entered.Listen(_ =>
        {
            if (app.Ui.Ads is not Ads) app.Ui.Ads = new Ads(app.Ui.Ads, this);
        });
    }

    /// <summary>Looks for the occasion of the rewards that a write pays. Rewards without one are reported at the next audit.</summary>
    /// <param name="plain">The rewards that belong to no claim.</param>
    public void Stored(RewardList plain, IReadOnlyList<string> claimPayers, bool isLevelUp)
    {
        claims += claimPayers.Count;
        if (app.Scene.Play is { State.Reward: { } reward } play && play != lastWin?.Play)
        {
            lastWin = (play, play.Goals.Coins?.ExtraCoinAmount ?? 0);
            if (!AreEqual(plain, [new(RewardTypes.Star, reward.Stars), new(RewardTypes.Coin, reward.Coins)]) || !isLevelUp)
                complain($"A win that promises {reward} pays {plain}{(isLevelUp ? "" : ", and leads to no other level")}.");
            findings.Count("paid for a win");
            return;
        }

        if (isLevelUp) complain("The player has reached a level without a win.");
        if (isLevelUp || plain.Count == 0) return;

        var isFromFireworks = NoteFireworksCoins(plain);
        if (isFromFireworks) return;
        if (IsGrandPrize(plain, claimPayers)) findings.Count("paid as a grand prize");
        else if (IsLent(plain)) findings.Count("paid for a lesson");
        else unexplained.Add(plain);
    }

    public void Audit()
    {
        foreach (var rewards in unexplained) complain($"The player gets {rewards} for nothing.");
        unexplained.Clear();
        if (lastWin is { } won && won.Play.Goals.Coins?.ExtraCoinAmount > won.PaidCoins)
            complain("The fireworks show coins that are not paid.");
    }

    /// <summary>Notes that coins were paid, if they are exactly those that the fireworks have brought since the last write.</summary>
    /// <returns>False for all other rewards.</returns>
    private bool NoteFireworksCoins(RewardList plain)
    {
        if (lastWin is not { Play.Goals.Coins: { } coins } won) return false;
        var newCoins = coins.ExtraCoinAmount - won.PaidCoins;
        if (newCoins <= 0 || !AreEqual(plain, [new(RewardTypes.Coin, newCoins)])) return false;
        lastWin = won with { PaidCoins = won.PaidCoins + newCoins };
        return true;
    }

    private static bool AreEqual(RewardList paid, RewardList promised) =>
        paid.Concat(promised).All(one => paid.AmountOf(one.SelectRewardType) == promised.AmountOf(one.SelectRewardType));

    private bool IsGrandPrize(RewardList plain, IReadOnlyList<string> claimPayers)
    {
        if (app.Find<EventsFeature>()?.Events is not { } events) return false;
        LadderEvent?[] ladders = [events.GetEvent<Vexo_BoosterFeastEvent>(), events.GetEvent<GrannyMissions>()];
        // After its last step, a ladder has no current step, or it has begun again.
        return ladders.Any(ladder => ladder is { Current: null } or { CurrentCompletedSteps: 0 }
            && claimPayers.Contains(ladder.GetType().Name) && AreEqual(plain, ladder.JackpotReward));
    }

    private bool IsLent(RewardList plain) => plain is [{ Amount: 1, SelectRewardType: var kind }]
        && Booster.Of(kind)?.UnlockLevel == app.Game.MyDB.CurrentLevel && app.Game.MyDB.GetRewardData(kind) == 1;

    /// <summary>Lets the payer reward an advertisement, and checks that it pays exactly once.</summary>
    private void PayForAnAd(IAdRewardProvider payer)
    {
        var name = payer.GetType().Name;
        var unexplainedBefore = unexplained.Count;
        var claimsBefore = claims;
        payer.GiveAdWatchReward();
        var plainPayments = unexplained.Count - unexplainedBefore;
        var times = plainPayments + claims - claimsBefore;
        unexplained.RemoveRange(unexplainedBefore, plainPayments);
        if (times > 1 || (times == 0 && !PayingInKind.Contains(name))) complain($"{name} pays {times} times for an advertisement.");
        findings.Count($"paid for an advertisement by {name}");
    }

    /// <summary>The game's own advertisements, with a record of their rewards.</summary>
    private sealed class Ads(IRewardedAds real, Occasions occasions) : IRewardedAds
    {
        public bool IsServed => real.IsServed;

        public bool IsReady => real.IsReady;

        public void LoadRewardedAd(string placement) => real.LoadRewardedAd(placement);

        public void ShowRewardedAd(IAdRewardProvider provider, Action<bool>? shown, WatchAdTypes placement) =>
            real.ShowRewardedAd(new Ad(provider, occasions), shown, placement);
    }

    private sealed class Ad(IAdRewardProvider payer, Occasions occasions) : IAdRewardProvider
    {
        private bool hasPaid;

        public void WatchAds() => payer.WatchAds();

        public void GiveAdWatchReward()
        {
            if (hasPaid) occasions.complain("An advertisement pays twice.");
            hasPaid = true;
            occasions.PayForAnAd(payer);
        }
    }
}
