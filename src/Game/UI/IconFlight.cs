using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Coins and stars that were won pop up in a heap and hop to their counter, one after another.</summary>
public static class IconFlight
{
    private const int MostIcons = 10;
    private const int Scatter = 90;

    /// <param name="from">Where the heap lies, in surface units.</param>
    /// <param name="sound">Heard at each landing.</param>
    /// <param name="landed">Runs when the first one has arrived; at once when there are none.</param>
    public static void Fly(Stage stage, Picture picture, int amount, Vector2 from, ScoreText to, string sound, Action landed)
    {
        if (amount <= 0)
        {
            landed();
            return;
        }
        var dice = new Dice((ulong)amount);
        var end = to.Icon.ToSurface(to.Icon.Size / 2);
        for (var i = 0; i < Math.Min(amount, MostIcons); i++)
        {
            var isFirst = i == 0;
            var scatter = new Vector2(dice.Next(-Scatter, Scatter), dice.Next(-Scatter, Scatter));
            var icon = stage.Root.Add(new Sprite(picture) { Place = from, Size = new(104), Scale = 0, Order = int.MaxValue });
            icon.Begin()
                .MoveTo(from.X + scatter.X, from.Y + scatter.Y, 0.3).Grow(1.1f, 0.3, AutoEase.BackOut)
                .Wait(0.2 + i * 0.05)
                .JumpTo(end.X, end.Y, height: -160, 0.4, ease: AutoEase.QuadIn).Shrink(1, 0.4)
                .Then(() =>
                {
                    icon.Remove();
                    stage.Sound(sound);
                    to.Icon.Shrink(0.8f, 0.05).Then().Grow(1, 0.05);
                    if (isFirst) landed();
                });
        }
    }
}
