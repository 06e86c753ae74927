using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>
/// Offers more moves to a player who has none left: for coins, for an advertisement, or in a pack. Closing the panel first shows what
/// giving up would lose, with a button to give up and an arrow back to the offer. The panel closes by itself when the play continues,
/// wherever the moves came from.
/// </summary>
public sealed class OutOfMovePopUp : Dialog, IAdRewardProvider
{
    private const int AdMoves = 3;
    private const double BuyDelay = 0.6;
    private const double RepeatRewardDelay = 1;

    /// <summary>A play was nearly won if at most this share of its goals is missing.</summary>
    private const double MaxMissingShare = 0.25;

    /// <summary>Null if there is no offer for coins.</summary>
    public TextButton? m_playOnButton { get; }

    public TextButton m_screenOne_WatchAd { get; }

    public TextButton GiveUpButton { get; }

    /// <summary>The moves earned with advertisements and not added yet. A purchase adds them too, and so does closing the panel.</summary>
    private int Earned => m_screenOne_RepeatWatchAd?.Earned ?? 0;

    private readonly GameApp app;
    private readonly MyCandyLevelMaster play;
    private readonly bool isOwn;
    private readonly Column firstPanel = new(Gap.Medium) { FillsWidth = true };
    private readonly Column secondPanel = new(Gap.Medium) { FillsWidth = true, IsVisible = false };
    private readonly Button backButton;
    private readonly WatchAdsForMoveController? m_screenOne_RepeatWatchAd;

    /// <summary>Whether the offer is shown, and not yet the question whether the player gives up.</summary>
    private bool isFirstClick = true;

    /// <summary>Whether the panel ignores presses for a moment.</summary>
    private bool isClicked;

    /// <param name="isOwn">Whether this is the player's next level. Any other play is a trial, in which the moves cost nothing.</param>
    public OutOfMovePopUp(GameApp app, MyCandyLevelMaster play, LevelRoadData data, bool isOwn = true)
        : base(app.Ui, TitleOf(app.Ui, play))
    {
        this.app = app;
        this.play = play;
        this.isOwn = isOwn;
        SetFigure("characters/ChefWorried", 460, hiddenHeight: 40);
        var coinNumber = Add(new RewardCounter(Ui, RewardTypes.Coin));
        coinNumber.Place = new(174, 64);

        var missing = play.Goals.GetUnfinishedTargets().Select(goal => (goal.Type, goal.Left));
        var caption = Ui.Caption(Texts[WasNearlyWon(play) ? "Level/Missing" : "OutOfMoves/Missing"]);
        firstPanel.Put(new Column(Gap.Small, caption, new TargetPanel(Ui, [.. missing], play.Data)) { FillsWidth = true });
        if (play.Offers.Current is { } offer)
        {
            firstPanel.Put(Offer(offer));
            m_playOnButton = new PriceButton(Ui, Texts["Button/PlayOn"], offer.coinAmount, () => PlayOnButtonClicked(offer.coinAmount));
        }

        m_screenOne_RepeatWatchAd = data.repeatsAds && Ui.Ads.IsReady ? new(Ui) : null;
        var adWords = m_screenOne_RepeatWatchAd is null ? Texts["OutOfMoves/Offer", AdMoves] : Texts["OutOfMoves/Watch"];
        m_screenOne_WatchAd = Ui.AdButton(adWords, this, 520, isOffered: () => isOwn && isFirstClick);
        GiveUpButton = Ui.Button(Texts["OutOfMoves/GiveUp"], TryToCloseClicked, Tint.Red, 520);
        GiveUpButton.IsVisible = false;
        GiveUpButton.IsCostly = isOwn;
        backButton = AddBack(() => ShowPage(isQuestion: false));
        backButton.IsVisible = false;

        Content.Spacing = Gap.Medium;
        Content.Put(firstPanel, secondPanel, m_playOnButton, m_screenOne_RepeatWatchAd, m_screenOne_WatchAd, GiveUpButton);
        if (isOwn && data.movesPack is { } pack) Below.Put(new OutOfMoveIAPHandler(app, pack, moves => AddMoves(moves + Earned)));
        play.State.StepChanged += Follow;
        Life.AtEnd(() => play.State.StepChanged -= Follow);
    }

    public void WatchAds()
    {
        if (!isClicked) Ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.OutOfMove);
    }

    public void GiveAdWatchReward()
    {
        if (!IsOpen) return;
        m_screenOne_RepeatWatchAd?.UserWatchedAd();
        if (m_screenOne_RepeatWatchAd is null) AddAdMoves(AdMoves);
        else if (m_screenOne_RepeatWatchAd.IsComplete) IgnorePresses(RepeatRewardDelay, () => AddAdMoves(Earned));
    }

    protected override void Opened() => Stage.Sound("OutOfMoveSpk");

    protected override void OnTryClose() => (isFirstClick ? Cross! : backButton).Press();

    private static bool WasNearlyWon(MyCandyLevelMaster play)
    {
        var missing = play.Goals.Targets.Sum(goal => goal.Left);
        var total = play.Goals.Targets.Sum(goal => goal.Amount);
        return missing <= Math.Max(1, MaxMissingShare * total);
    }

    private static Words TitleOf(Ui ui, MyCandyLevelMaster play) =>
        ui.Texts[WasNearlyWon(play) ? "OutOfMoves/Close" : "OutOfMoves/Title"];

    private Row Offer(CandyLevelOutOfMovesOffersInfo offer)
    {
        var row = new Row(Gap.Small, new MovesCoin(Ui, offer.moveCount, 170));
        foreach (var sweets in offer.ToDropItemList().GroupBy(drop => drop))
        {
            var icon = row.Add(Ui.Picture($"drops/{sweets.Key}", 130));
            icon.Add(Ui.Heading($"x{sweets.Count()}", TypeSize.Body)).Anchor = new(0.85f);
        }
        var hasOnlyMoves = row.Children.Count == 1;
        if (hasOnlyMoves) row.Add(Ui.Text(Texts["OutOfMoves/More"], TypeSize.Large));
        return row;
    }

    private void Follow(PlayStep step)
    {
        if (step != PlayStep.OutOfMoves) Close();
    }

    private void PlayOnButtonClicked(int price)
    {
        if (isClicked) return;
        if (isOwn && Ui.Game.MyDB.GetRewardData(RewardTypes.Coin) < price)
        {
            app.ShowShopMenu(this);
            return;
        }
        Stage.Sound("CoinCollect");
        Ui.ItemMover.PlayHitParticle(m_playOnButton!.ToSurface(m_playOnButton.Size / 2));
        IgnorePresses(BuyDelay, () =>
        {
            var isBought = play.Offers.Purchase_SpecialOffer();
            if (isBought) play.Moves.AddMove(Earned);
        });
    }

    private void IgnorePresses(double seconds, Action? then = null)
    {
        isClicked = true;
        var block = Ui.Block("more moves come", Life);
        Clock.After(seconds, () =>
        {
            block.Release();
            isClicked = false;
            then?.Invoke();
        }, Life);
    }

    private void AddAdMoves(int moves)
    {
        play.Log.SpecialOfferIndex = Match3LogManager.AdvertisementOffer;
        AddMoves(moves, flyInParts: m_screenOne_RepeatWatchAd is not null);
    }

    private void AddMoves(int moves, bool flyInParts = false)
    {
        if (!IsOpen) return;
        play.State.AddMoves(moves, flyInParts);
        play.Level.Controls.TerminateSelection();
    }

    protected override void CloseButtonClick() => TryToCloseClicked();

    private void TryToCloseClicked()
    {
        app.Game.Log.Debug(isClicked ? "Cant Close Panel waiting for animation" : "Out Of Move: try to close");
        if (isClicked) return;
        if (Earned > 0) AddAdMoves(Earned);
        else if (isFirstClick) ShowPage(isQuestion: true);
        else OnCloseClicked();
    }

    /// <summary>Shows the offer, or asks whether the player really gives up.</summary>
    private void ShowPage(bool isQuestion)
    {
        isFirstClick = !isQuestion;
        Ribbon!.Title = isQuestion ? Texts["OutOfMoves/Sure"] : TitleOf(Ui, play);
        if (isQuestion) secondPanel.Refill(new LevelLeaveConfirmation(app, play, isOwn));

        secondPanel.IsVisible = isQuestion;
        GiveUpButton.IsVisible = isQuestion;
        backButton.IsVisible = isQuestion;
        firstPanel.IsVisible = !isQuestion;
        Below.IsVisible = !isQuestion;
        Cross!.IsVisible = !isQuestion;
        m_screenOne_RepeatWatchAd?.IsVisible = !isQuestion;
        m_screenOne_WatchAd.IsVisible = !isQuestion && isOwn && Ui.Ads.IsReady;

        OnlyPanelEffect();
        // The second press of a double click must not answer the question.
        IgnorePresses(0.35);
    }

    private void OnCloseClicked() => play.State.GiveUp();
}
