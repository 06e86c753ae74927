using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// A number on a plate, which counts up when something is added. For the player's coins and stars, use <see cref="RewardCounter"/>.
/// </summary>
public class ScoreText : CounterPlate
{
    /// <summary>The number at the end of the counting.</summary>
    public int Value { get; private set; }

    private readonly Texts texts;
    private int shown;
    private Motion? counting;

    public ScoreText(Stage stage, Picture icon, int value, float width = UsualWidth) : base(stage, icon, width)
    {
        texts = stage.Texts;
        SetValue(value);
    }

    /// <summary>Shows a number without counting.</summary>
    public void SetValue(int value)
    {
        counting?.Stop();
        Value = value;
        Show(value);
    }

    public void AddValue(int value, double seconds = 1.5)
    {
        counting?.Stop();
        var from = shown;
        Value += value;
        var to = Value;
        counting = Begin().Change(seconds, t => Show((int)Math.Round(double.Lerp(from, to, t))));
    }

    private void Show(int value)
    {
        shown = value;
        Text.Words = texts.ToFormat(value);
    }
}
