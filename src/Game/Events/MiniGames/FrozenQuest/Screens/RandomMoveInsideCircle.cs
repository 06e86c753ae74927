using System.Numerics;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

public static class RandomMoveInsideCircle
{
    /// <summary>Lets the node drift from one random place to the next, within a circle around its present place.</summary>
    /// <param name="moveSpeed">The length of one move, in seconds.</param>
    public static void Drift(this Node node, float circleRadious, double moveSpeed, Dice dice)
    {
        var myPosition = node.Place;
        Move();

        void Move()
        {
            var (sin, cos) = MathF.SinCos((float)dice.Between(0, Math.Tau));
            var to = myPosition + new Vector2(cos, sin) * circleRadious * MathF.Sqrt((float)dice.Next());
            node.MoveTo(to.X, to.Y, moveSpeed, AutoEase.Linear).Then(Move);
        }
    }
}
