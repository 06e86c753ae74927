using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.Competitive;

/// <summary>From where to where a figure of a rival's temper is drawn.</summary>
public readonly record struct BotRange(double Min, double Max)
{
    public double Draw(Dice dice) => dice.Between(Min, Max);

    /// <summary>A value that is off by a drawn percentage.</summary>
    public double Vary(double value, Dice dice) => value + value * Draw(dice) / 100;
}
