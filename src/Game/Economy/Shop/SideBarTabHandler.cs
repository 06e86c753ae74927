using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>A coin counter that slides in from the left edge for a moment, for screens that have none.</summary>
public sealed class SideBarTabHandler : Node
{
    private const float xMoveFromLeft = 350;
    private const double MoveDuration = 0.4;

    public BarStatus currentBarStatus { get; private set; }

    public ScoreText barHolder { get; }

    private int Coins => ui.Game.MyDB.GetRewardData(RewardTypes.Coin);

    private readonly Ui ui;
    private Motion? move;

    /// <summary>The caller places the tab on the left edge of the screen.</summary>
    public SideBarTabHandler(Ui ui)
    {
        this.ui = ui;
        Clock = ui.Stage.Clocks.Real;
        barHolder = Add(
            new ScoreText(ui.Stage, ui.Art["rewards/Coin"], value: 0, width: 250) { X = -xMoveFromLeft / 2, IsVisible = false });
    }

    public enum BarStatus
    {
        hidden,
        movingToShow,
        visible,
        movingToHide,
    }

    /// <param name="amountToShow">-1 shows the player's coins.</param>
    public void MoveIn(int amountToShow = -1, Action? then = null)
    {
        if (currentBarStatus == BarStatus.movingToShow) return;
        barHolder.SetValue(amountToShow == -1 ? Coins : amountToShow);
        Slide(xMoveFromLeft / 2, BarStatus.movingToShow, BarStatus.visible, then);
    }

    public void MoveOut(Action? then = null)
    {
        if (currentBarStatus != BarStatus.movingToHide) Slide(-xMoveFromLeft / 2, BarStatus.movingToHide, BarStatus.hidden, then);
    }

    /// <summary>Lets a label with the amount jump into the tab, which then shows the player's coins.</summary>
    /// <param name="spawnPos">In coordinates of the surface.</param>
    public void StartCoinMoveAnimation(int amountToMove, Vector2 spawnPos, float scale, Action? then = null)
    {
        var coinAmountText =
            Add(new Row(Gap.Tiny, ui.Picture("rewards/Coin", 80), ui.Heading($"+{amountToMove}")) { Place = ToLocal(spawnPos) });
        // A jump of negative height swings down and up again.
        coinAmountText.Grow(scale, 0.5, AutoEase.BackOut).Then().JumpTo(xMoveFromLeft / 2, 0, -300, 0.8, ease: AutoEase.CubeIn).Then(() =>
        {
            coinAmountText.Remove();
            ui.Stage.Sound("UiCoinCollect");
            barHolder.DoClickAnimation();
            barHolder.SetValue(Coins);
            Clock.After(0.35, () => then?.Invoke(), Life);
        });
    }

    private void Slide(float x, BarStatus meanwhile, BarStatus afterwards, Action? then)
    {
        move?.Stop();
        currentBarStatus = meanwhile;
        barHolder.IsVisible = true;
        move = barHolder.MoveTo(x, 0, MoveDuration, AutoEase.Linear).Then(() =>
        {
            currentBarStatus = afterwards;
            barHolder.IsVisible = afterwards == BarStatus.visible;
            then?.Invoke();
        });
    }
}
