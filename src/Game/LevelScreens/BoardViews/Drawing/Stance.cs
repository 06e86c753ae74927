using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Clips;

namespace Dornapel.Game.LevelScreens;

/// <summary>The place of an item at the moment it is drawn, in squares, with its scale, turn, opacity and light.</summary>
public readonly record struct Stance(double X, double Y, float ScaleX, float ScaleY, float Turn, float Opacity, float Light = 0)
{
    public static Stance At(double x, double y) => new(x, y, ScaleX: 1, ScaleY: 1, Turn: 0, Opacity: 1);

    public Stance Grown(float factor) => this with { ScaleX = ScaleX * factor, ScaleY = ScaleY * factor };

    public Stance Turned(float degrees) => this with { Turn = Turn + degrees };

    /// <summary>
    /// Turns the item in the direction of its flight. To the left it is mirrored, so that the light still comes from above.
    /// </summary>
    public Stance Facing(float direction) => Math.Abs(direction) > 90
        ? this with { ScaleX = -ScaleX, Turn = Turn + direction - 180 }
        : this with { Turn = Turn + direction };

    /// <summary>Returns this stance, moved by the clip that the item plays.</summary>
    public Stance With(BoardItem item, string part = "")
    {
        if (item.Playing is not { } playing) return this;
        var pose = playing.Clip.PoseOf(part, playing.Elapsed);
        if (item.Turn == 0) return With(pose);
        var (sin, cos) = Math.SinCos(item.Turn * Math.PI / 180);
        pose = pose with { X = pose.X * cos - pose.Y * sin, Y = pose.X * sin + pose.Y * cos };
        // The picture of an effect turns as a whole. Other pictures stay upright, so a quarter turn swaps the clip's width and height.
        var swapsScales = item is not Effect && Math.Abs(sin) > Math.Abs(cos);
        return With(swapsScales ? pose with { ScaleX = pose.ScaleY, ScaleY = pose.ScaleX } : pose);
    }

    public Stance With(Pose pose) => new(
        X + pose.X, Y + pose.Y, ScaleX * (float)pose.ScaleX, ScaleY * (float)pose.ScaleY,
        Turn + (float)pose.Turn, Opacity * (float)pose.Opacity, Math.Max(Light, (float)pose.Light));
}
