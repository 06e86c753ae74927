namespace Dornapel.Game.Board;

/// <summary>
/// A way from one place to another, for whoever draws it. Places are in squares, like positions, but may lie between them.
/// </summary>
public abstract record Motion(double StartedAt, double Duration, (double X, double Y) From, (double X, double Y) To)
{
    public double EndsAt => StartedAt + Duration;

    public virtual (double X, double Y) At(double now)
    {
        var part = PartAt(now);
        return (From.X + (To.X - From.X) * part, From.Y + (To.Y - From.Y) * part);
    }

    /// <summary>How large it is drawn on its way.</summary>
    public virtual double SizeAt(double now) => 1;

    /// <summary>How much of the way is done, from 0 to 1.</summary>
    protected abstract double PartAt(double now);
}
