using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The range from which a rival's values are drawn.</summary>
public readonly record struct BotRange(double Min, double Max)
{
    public double Draw(Dice dice) => dice.Between(Min, Max);

    /// <summary>Changes a value by a percentage that is drawn from the range.</summary>
    public double Vary(double value, Dice dice) => value + value * Draw(dice) / 100;
}
