using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>A pattern that scrolls forever. The picture fills the node, and what leaves at one edge reappears at the other.</summary>
/// <param name="moveSpeedForAxis">The speed to the left and down, in widths and heights of the picture a second.</param>
public sealed class Vexo_RawImageAnimation(Picture imag, Vector2 moveSpeedForAxis) : Node
{
    protected override void Paint(Painter painter)
    {
        var x = Shift(-moveSpeedForAxis.X);
        var y = Shift(moveSpeedForAxis.Y);
        painter.BeginClip(0, 0, Width, Height);
        // Wherever the pattern has got to, four copies of the picture cover the node.
        for (var copy = 0; copy < 4; copy++)
        {
            var middleX = x + copy % 2 - 0.5f;
            var middleY = y + copy / 2 - 0.5f;
            painter.Draw(imag, middleX * Width, middleY * Height, Width, Height, isMoving: true);
        }
        painter.EndClip();

        float Shift(float speed) => (float)(speed * Clock.Now - Math.Floor(speed * Clock.Now));
    }
}
