using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

public static class Vexo_RotateAround
{
    public enum RotationAxis
    {
        /// <summary>Tumbles forward.</summary>
        X,

        /// <summary>Spins like a coin on a table.</summary>
        Y,

        /// <summary>Turns like a wheel.</summary>
        Z,
    }

    /// <summary>Turns a node without end, starting from its current angle.</summary>
    /// <param name="rotationSpeed">The degrees in a second: counter-clockwise, or clockwise if below 0.</param>
    public static Motion Rotate(this Node node, float rotationSpeed = 100, RotationAxis axis = RotationAxis.Z)
    {
        if (rotationSpeed == 0) return node.Begin();
        var turn = node.Turn;
        var stretch = node.Stretch;
        return node.Begin().Change(360 / Math.Abs(rotationSpeed), t =>
        {
            // A flat thing that turns away from the player looks narrower.
            var narrowing = (float)Math.Cos(t * Math.Tau);
            if (axis == RotationAxis.X) node.Stretch = stretch with { Y = stretch.Y * narrowing };
            else if (axis == RotationAxis.Y) node.Stretch = stretch with { X = stretch.X * narrowing };
            else node.Turn = turn + 360 * (float)t * Math.Sign(rotationSpeed);
        }, AutoEase.Linear).Loop();
    }

    /// <summary>Turns the arrows of a reload button once.</summary>
    public static Motion OnRerollIconClicked(this Node rerollIcon)
    {
        rerollIcon.Turn = 0;
        return rerollIcon.RotateTo(360, 0.6, AutoEase.Linear);
    }
}
