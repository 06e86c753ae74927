/*
 * Shows one kind of reward as a cell inside a shade that can lose its colour, with a cross on top.
 * For a new kind, the tray adds a hidden entry with amount 0, which appears when its reward lands.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>All rewards of one kind on the tray.</summary>
public sealed class Vexo_BoardItem : Node
{
    public const float CellSize = 140;

    private const double moveDuration = 0.5;

    public RewardDataType rewardData => cell.Reward;

    private readonly ColorChangeScript shade;
    private readonly RewardCell cell;
    private readonly Sprite WrongImage;

    public Vexo_BoardItem(Ui ui, RewardDataType reward)
    {
        shade = Add(new ColorChangeScript { Size = new(CellSize + 30) });
        cell = shade.Add(new RewardCell(ui, reward, CellSize) { Anchor = new(0.5f) });
        WrongImage = this.Put(ui.Picture("minigames/SecretCross", 68), -52, -40);
        WrongImage.Opacity = 0;
    }

    public void AddIntoThisReward(int amount)
    {
        IsVisible = true;
        // The cell holds the only copy of the amount: 0 + 50 shows 50, and 20 more shows 70.
        cell.ShowView(rewardData with { Amount = rewardData.Amount + amount });
        Begin().Squash();
    }

    /// <summary>Greys the reward and crosses it out, or undoes that.</summary>
    public void ChangeMyState(bool isCancelled, double delay)
    {
        shade.Saturation = isCancelled ? 0 : 1;
        // The cross starts large and shrinks onto the reward.
        WrongImage.Scale = isCancelled ? 2.5f : 1;
        WrongImage.Begin().Wait(delay).Shrink(1, 0.16, AutoEase.QuadIn).FadeTo(isCancelled ? 1 : 0, 0.12);
    }

    /// <summary>
    /// Only x changes, because an entry keeps its slot and thus its row.
    /// </summary>
    public void MyMoveTween(float x) => MoveTo(x, Y, moveDuration, AutoEase.BackOut);
}
