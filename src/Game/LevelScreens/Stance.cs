using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.LevelScreens;

/// <summary>Where something stands in this frame, in squares, and how it is stretched, turned and faded.</summary>
public readonly record struct Stance(double X, double Y, float ScaleX, float ScaleY, float Turn, float Opacity)
{
    public static Stance At(double x, double y) => new(x, y, 1, 1, 0, 1);

    public Stance Grown(float factor) => this with { ScaleX = ScaleX * factor, ScaleY = ScaleY * factor };

    /// <summary>Turned to where it flies. What flies to the left is mirrored: light falls from above on it too.</summary>
    public Stance Facing(float direction) => Math.Abs(direction) > 90
        ? this with { ScaleX = -ScaleX, Turn = Turn + direction - 180 }
        : this with { Turn = Turn + direction };

    /// <summary>The same, moved by the clip that a thing plays.</summary>
    public Stance With(BoardItem item, string part = "")
    {
        if (item.Playing is not { } playing) return this;
        var pose = playing.Clip.PoseOf(part, playing.Elapsed);
        var (x, y, scaleX, scaleY) = (pose.X, pose.Y, pose.ScaleX, pose.ScaleY);
        if (item.Turn != 0)
        {
            var (sin, cos) = Math.SinCos(item.Turn * Math.PI / 180);
            (x, y) = (x * cos - y * sin, x * sin + y * cos);
            // The picture of an effect is turned as a whole; others stay upright, and what was wide is high.
            if (item is not Effect && Math.Abs(sin) > Math.Abs(cos)) (scaleX, scaleY) = (scaleY, scaleX);
        }
        return new(X + x, Y + y, ScaleX * (float)scaleX, ScaleY * (float)scaleY, Turn + (float)pose.Turn, Opacity * (float)pose.Opacity);
    }
}
