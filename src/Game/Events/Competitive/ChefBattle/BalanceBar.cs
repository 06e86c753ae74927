using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A rolling pin that is blue up to the player's share of the points and red beyond it. A bolt marks the border.</summary>
public sealed class BalanceBar : Panel
{
    private const float Inset = 74;

    /// <summary>The position of the bolt, from 0 to 1.</summary>
    public double Value { get; private set; }

    private readonly Panel blue;
    private readonly Sprite bolt;
    private Motion? sliding;

    public BalanceBar(Ui ui, float width) : base(ui.Art["races/BattleBar"])
    {
        Size = new(width, 104);
        Clock = ui.Stage.Clocks.Real;
        Add(new Panel(ui.Art["races/BattleFillRed"]) { Size = new(width - 2 * Inset, 64), Place = new(Inset, 18), Pivot = TopLeft });
        blue = Add(new Panel(ui.Art["races/BattleFillBlue"]) { Place = new(Inset, 18), Pivot = TopLeft });
        bolt = Add(ui.Picture("races/BattleBolt", 150));
        Show(0.5);
    }

    /// <param name="min">The minimum share of each colour.</param>
    public static double Share(int player, int opponent, double min) =>
        player + opponent < 1 ? 0.5 : Math.Clamp((double)player / (player + opponent), min, 1 - min);

    public void SetSlider(int player, int opponent, double min = 0.3)
    {
        var from = Value;
        var to = Share(player, opponent, min);
        sliding?.Stop();
        sliding = Begin().Change(1.2, t => Show(from + (to - from) * t), AutoEase.Linear);
    }

    private void Show(double value)
    {
        Value = value;
        var x = (float)value * (Width - 2 * Inset);
        // The blue's rounded end lies under the bolt.
        blue.Size = new(x + 24, 64);
        bolt.Place = new(Inset + x, 50);
    }
}
