namespace Dornapel.Game.Board;

/// <summary>
/// A motion from one place to another, for drawing. Places are measured in squares, like positions, but can have fractions.
/// </summary>
public abstract record Motion(double StartedAt, double Duration, (double X, double Y) From, (double X, double Y) To)
{
    public double EndsAt => StartedAt + Duration;

    public virtual (double X, double Y) At(double now)
    {
        var part = PartAt(now);
        return (From.X + (To.X - From.X) * part, From.Y + (To.Y - From.Y) * part);
    }

    /// <summary>The scale at which the item is drawn.</summary>
    public virtual double SizeAt(double now) => 1;

    /// <summary>The share of the distance that is done, from 0 to 1.</summary>
    protected abstract double PartAt(double now);
}
