using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>A button below the move counter. When few moves are left, it offers more for an advertisement, once in a level.</summary>
public sealed class MovesWatchAdd : Node, IAdRewardProvider
{
    private const int FewMoves = 5;

    public TextButton adRewardButton { get; }

    private int ExtraMoves => ui.Game.Globalvariables.ExtraMoveInMatch3Scene;

    /// <summary>Whether to offer moves: few are left, and the items on their way won't complete the goals.</summary>
    private bool IsDue =>
        !isWatchAd && ui.Ads.IsReady && !play.Level.Goals.AreTargetsCompleteWithIntCommitPairs
        && play is { State.Step: PlayStep.Playing, Moves.GetRemainingMoves: > 0 and <= FewMoves, Lesson.IsAnyTutorialActive: false };

    private readonly Ui ui;
    private readonly MyCandyLevelMaster play;

    /// <summary>Whether the player has already watched the advertisement in this level.</summary>
    private bool isWatchAd;

    public MovesWatchAdd(Ui ui, MyCandyLevelMaster play)
    {
        this.ui = ui;
        this.play = play;
        Place = new(901, 400);
        adRewardButton = Add(new TextButton(ui.Stage, Tint.Green, $"+{ExtraMoves}", 190, 84, ui.Art["shop/WatchAd"])
        {
            Name = "Moves for an ad",
            IsVisible = false,
        });
        adRewardButton.Pressed += WatchAds;
        ui.Stage.Clocks.Real.Run(Follow(), Life);
    }

    public void WatchAds()
    {
        if (IsDue && !ui.ImmidiateClickDetect.IsImmidiateClick(nextClickGap: 1))
            ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.Match3SceneExtraMove);
    }

    public void GiveAdWatchReward()
    {
        isWatchAd = true;
        HideAd();
        play.Log.SpecialOfferIndex = Match3LogManager.AdvertisementOffer;
        play.State.AddMoves(ExtraMoves);
    }

    private IEnumerable<Wait> Follow()
    {
        while (true)
        {
            yield return Wait.Until(() => IsDue, every: 0.1);
            ShowAd();
            yield return Wait.Until(() => !IsDue, every: 0.1);
            HideAd();
        }
    }

    private void ShowAd()
    {
        adRewardButton.IsVisible = true;
        adRewardButton.Scale = 0.3f;
        adRewardButton.Grow(1, 0.3, AutoEase.BackOut);
    }

    private void HideAd() => adRewardButton.IsVisible = false;
}
