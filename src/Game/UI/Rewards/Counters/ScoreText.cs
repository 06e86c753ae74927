using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// A number on a plate, which counts when more comes in. For the player's coins and stars there is <see cref="RewardCounter"/>.
/// </summary>
public class ScoreText : CounterPlate
{
    /// <summary>What it shows when it has done counting.</summary>
    public int Value { get; private set; }

    private readonly Texts texts;
    private int shown;
    private Motion? counting;

    public ScoreText(Stage stage, Picture icon, int value, float width = UsualWidth) : base(stage, icon, width)
    {
        texts = stage.Texts;
        SetValue(value);
    }

    /// <summary>Shows a number at once.</summary>
    public void SetValue(int value)
    {
        counting?.Stop();
        Show(Value = value);
    }

    public void AddValue(int value, double seconds = 1.5)
    {
        counting?.Stop();
        var from = shown;
        var to = Value += value;
        counting = Begin().Change(seconds, t => Show((int)Math.Round(double.Lerp(from, to, t))));
    }

    private void Show(int value) => Text.Words = texts.ToFormat(shown = value);
}
