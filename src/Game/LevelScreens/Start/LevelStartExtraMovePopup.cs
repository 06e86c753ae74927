/*
 * Builds a dialog whose button leads to an advertisement and whose reward goes to the caller's
 * callback. A click calls WatchAds, and the advertisement service answers through
 * GiveAdWatchReward, which closes the dialog and hands over the moves.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Offers extra moves for an advertisement. Opens before the first move if an earlier play ran out of moves.</summary>
public sealed class LevelStartExtraMovePopup : Dialog, IAdRewardProvider
{
    public TextButton AdButton { get; }

    private readonly Action<int> addMoves;
    private readonly int moves;

    public LevelStartExtraMovePopup(Ui ui, Action<int> addMoves) : base(ui, ui.Texts["ExtraMoves/Title"], Theme.Blue)
    {
        this.addMoves = addMoves;
        // Read once, so that the button, the text, the coin and the reward agree on the number.
        moves = ui.Game.Globalvariables.ExtraMoveInLevelStartExtraMovePopup;
        PlayPopUpSound = false;
        AdButton = ui.AdButton(Texts["ExtraMoves/Add", moves], this, 640, 160);
        Content.Put(ui.Showpiece(new MovesCoin(ui, moves, 280)), ui.Caption(Texts["ExtraMoves/Text", moves], TypeSize.Large), AdButton);
    }

    public void WatchAds()
    {
        if (Ui.ImmidiateClickDetect.IsImmidiateClick(nextClickGap: 1)) return;
        Ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.Match3SceneExtraMove);
    }

    public void GiveAdWatchReward()
    {
        // An advertisement that ends after the dialog has closed brings nothing. As the dialog
        // closes before the moves are added, a repeated call stops here too.
        if (!IsOpen) return;
        Close();
        addMoves(moves);
    }

    protected override void CloseButtonClick()
    {
        if (!Ui.ImmidiateClickDetect.IsImmidiateClick(nextClickGap: 1)) Close();
    }

    protected override void Opened() => Stage.Sound("LevelGoal");
}
