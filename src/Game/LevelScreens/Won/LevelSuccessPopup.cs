/*
 * Presents the stars and coins of a won level, and can double the coins for an advertisement. The
 * constructor holds the paid rewards back from the counters, and Opened starts the decoration and
 * the delay before Continue. Continue then sends the rewards flying, and the dialog closes when
 * the coins have landed, or earlier if the player presses again. Once collecting has begun, the
 * coins can no longer be doubled. An unpaid trial has no counters, no advertisement and no
 * flights.
 */
using System.Numerics;
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>Shows the rewards of a won level. They have been paid already, and only fly to their counters here.</summary>
public sealed class LevelSuccessPopup : Dialog, IAdRewardProvider
{
    /// <summary>The seconds before Continue works, so that an impatient player sees the stars too.</summary>
    private const double DelayTime = 1.5;

    /// <summary>The speed of the flights, where 1 is the usual.</summary>
    private const double Pace = 2;
    private const double WaitAfterAnimationFinish = 0.3;
    private const int FixedAdBonus = 50;
    private const float InnerWidth = 780;

    private static readonly Vector2 Middle = new(540, 492);

    public TextButton ContinueButton { get; }

    public TextButton watchAdButtonGO { get; }

    /// <summary>
    /// Keeps the rewards off the counters until the flights take over. It is derived from the
    /// dialog's Life and ended early, right after both bursts have started. Ending it before them
    /// would let the counters jump ahead.
    /// </summary>
    private readonly Life untilFlight;
    private readonly Heading m_coinWonText;
    private readonly bool isPaid;
    private readonly Sprite sunburst;
    private readonly Particles sprinkles;
    private readonly List<Sprite> levelCompleteStar = [];
    private readonly Sprite coinBunch;
    private readonly int stars;
    /// <summary>
    /// The amount shown and flown, which includes the doubling. The player has already been paid
    /// this much, unless it is a trial.
    /// </summary>
    private int coins;
    private bool isDoubled;
    /// <summary>
    /// The time on Clock before which a press on Continue is ignored. Set when the dialog opens.
    /// </summary>
    private double continueWorksFrom;
    /// <summary>
    /// Set by the first valid press on Continue of a paid win. From then on a press or a key closes
    /// the dialog, and advertisements are refused.
    /// </summary>
    private bool isStartedCollect;

    /// <param name="isPaid">False for the trial of a designer or tester, which only shows what a player would get.</param>
    public LevelSuccessPopup(GameApp app, int level, LevelReward reward, bool isPaid = true)
        : base(app.Ui, app.Ui.Texts["Success/Title"], hasCross: false)
    {
        stars = reward.Stars;
        coins = reward.Coins;
        this.isPaid = isPaid;
        untilFlight = new(Life);
        var ui = Ui;
        var art = Stage.Gallery;
        sunburst = Add(new Sprite(art["effects/Sunburst"]) { Place = Middle, Size = new(2000), Order = -3, FadesAtSides = true });
        // Seeded with the level, so a level starts its sprinkles from the same dice each time.
        sprinkles = Add(new Particles(art, new Dice((ulong)level)) { Order = -2 });
        SetFigure("characters/ChefCheer", 600, hiddenHeight: 0);
        if (isPaid)
        {
            // The rewards are paid already, so without this the counters would show the new totals
            // before anything has flown.
            ui.ItemMover.KeepOffCounters([new(RewardTypes.Coin, coins), new(RewardTypes.Star, stars)], untilFlight);
            var coinText = Add(new RewardCounter(ui, RewardTypes.Coin));
            var starText = Add(new RewardCounter(ui, RewardTypes.Star));
            coinText.Place = new(190, 74);
            starText.Place = new(900, 74);
        }

        var starPanelObject = new Node { Height = 220, IsVisible = stars > 0 };
        // The row has room for three stars. The flight still carries the full number.
        var shownStars = Math.Min(stars, 3);
        for (var i = 0; i < shownStars; i++) levelCompleteStar.Add(starPanelObject.Add(StarAt(i, shownStars)));

        coinBunch = ui.Picture("rewards/CoinBunch", 158);
        ContinueButton = ui.MainButton(Texts["Button/Continue"], OnClosePanelClicked, width: 560);
        m_coinWonText = ui.Heading(Words.Plain($"+{coins}").Stressed(), TypeSize.Title + 10, Theme.Gold);
        watchAdButtonGO = ui.AdButton(Texts["Success/Double"], this, 320, 116, isOffered: () => isPaid && coins > 0 && !isDoubled);
        // A level of 0 or less has no number to show, so the caption is left out.
        var name = level > 0 ? ui.Caption(Texts["Success/Level", level]) : null;
        var levelCompleteRewardHolder = ui.Inset(coinBunch, m_coinWonText, watchAdButtonGO);

        Content.Spacing = Gap.Medium;
        Content.Put(starPanelObject, name, levelCompleteRewardHolder);
        Content.Put([.. isPaid ? app.Make(app.Sockets.WonInserts, InnerWidth) : [], ContinueButton]);
        // The tag with the share of players appears only for a paid win, and only if the figures
        // contain shares.
        if (isPaid && app.Game.Figures.Read<LevelRoadData>()?.solvedBy is { } shares)
        {
            var nextLevel = app.Game.MyDB.CurrentLevel;
            Below.Put(new UsersWonPercentage(ui, nextLevel, shares));
        }
        Closed += () => app.Audio.StopSound(GameplayAudioClipEnum.WellDoneSpk);
    }

    public void WatchAds()
    {
        // The statistics count this advertisement under DailyQuest.
        if (!isStartedCollect && !isDoubled) Ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.DailyQuest);
    }

    public void GiveAdWatchReward()
    {
        // The state may have changed while the advertisement ran. Without this check a late or
        // repeated answer would pay again.
        if (isStartedCollect || isDoubled || !IsOpen) return;
        isDoubled = true;
        watchAdButtonGO.IsVisible = false;
        // Grants the amount before it is doubled: with 45 won, 45 more are paid and the text then
        // shows +90. Doubling first would pay 90. The new coins are held back like the first ones.
        Ui.ItemMover.KeepOffCounters(Ui.Game.Rewards.Grant([new(RewardTypes.Coin, coins)]).Rewards, untilFlight);
        coins *= 2;
        ShowCoins(coins);
    }

    /// <summary>Shows the coins with a fixed bonus, instead of doubling them. It pays nothing.</summary>
    public void AfterCompleteAdUpdateRewardText() => ShowCoins(coins + FixedAdBonus);

    protected override void Opened()
    {
        continueWorksFrom = Clock.Now + DelayTime;
        Stage.Sound("WellDoneSpk");
        sunburst.Begin().RotateTo(-360, 60, AutoEase.Linear).Loop();
        Clock.After(0.3, () => sprinkles.Play(RewardBursts.Sprinkles, Middle.X, Middle.Y), Life);
        // The stars pop up one after another, at 0.35, 0.53 and 0.71 s.
        for (var i = 0; i < levelCompleteStar.Count; i++) Pop(levelCompleteStar[i], 0.35 + 0.18 * i);
    }

    /// <summary>Skips the flights of the rewards, wherever the player presses.</summary>
    protected override void PressBegins(Touch touch)
    {
        if (isStartedCollect) Close();
    }

    protected override bool Take(KeyPress key)
    {
        // A key that is held down doesn't skip the flights, it has to be pressed anew. Before
        // collecting, keys keep their usual meaning.
        if (!isStartedCollect || key.IsRepeat) return base.Take(key);
        Close();
        return true;
    }

    private void ShowCoins(int amount)
    {
        m_coinWonText.Words = Words.Plain($"+{amount}").Stressed();
        m_coinWonText.DoClickAnimation();
        Stage.Sound("CoinAppear");
    }

    /// <summary>
    /// The star stays invisible until its turn and only then starts to grow from nothing, so the
    /// sound fits the moment it appears.
    /// </summary>
    private void Pop(Sprite star, double wait)
    {
        star.Begin().Wait(wait).Then(() =>
        {
            star.IsVisible = true;
            star.Scale = 0;
            star.Grow(1, 0.35, AutoEase.BackOut);
            Stage.Sound("StarAdd");
        });
    }

    /// <summary>
    /// Places a star by its distance from the middle. Of three, the outer ones stand 218 to each
    /// side and the middle one is larger and higher. Two stand 130 to each side, both in the small
    /// size, as neither is in the middle.
    /// </summary>
    private Sprite StarAt(int index, int count)
    {
        var side = index - (count - 1) / 2f;
        var isMiddle = side == 0;
        return new Sprite(Stage.Gallery["rewards/Star"])
        {
            Place = new(side * (count == 2 ? 260 : 218), isMiddle ? 100 : 126),
            Size = new(isMiddle ? 258 : 200),
            Turn = -12 * side,
            IsVisible = false,
        };
    }

    private void OnClosePanelClicked()
    {
        // The press is dropped and not remembered, so the player has to press again after the
        // delay.
        if (Clock.Now < continueWorksFrom) return;
        if (!isPaid)
        {
            Close();
            return;
        }
        isStartedCollect = true;
        // The button is still visible while it shrinks, and a second press on it must not start
        // the flights again.
        ContinueButton.IsSolid = false;
        foreach (var gone in levelCompleteStar.Concat<Node>([coinBunch, watchAdButtonGO, ContinueButton])) gone.Shrink(0, 0.15);

        // Half the count picks the middle star of three and the right one of two. Without stars,
        // the flight starts at the coins.
        var starStartPos = CentreOf(levelCompleteStar.ElementAtOrDefault(levelCompleteStar.Count / 2) ?? coinBunch);
        var coinStartPos = CentreOf(coinBunch);
        Ui.ItemMover.Burst(new(RewardTypes.Star, stars), from: starStartPos, pace: Pace);
        // Only this burst closes the dialog, 0.3 s after it is done. The stars fly at the same
        // pace but have no say in it.
        Ui.ItemMover.Burst(
            new(RewardTypes.Coin, coins), then: () => Clock.After(WaitAfterAnimationFinish, Close, Life), from: coinStartPos,
            pace: Pace, sound: nameof(GameplayAudioClipEnum.CoinAdd));
        // Each flight now keeps its own rewards off the counters until they land.
        untilFlight.Dispose();

        static Vector2 CentreOf(Node won) => won.ToSurface(won.Size / 2);
    }
}
