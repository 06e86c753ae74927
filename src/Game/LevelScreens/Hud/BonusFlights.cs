using System.Numerics;
using Dornapel.Game.Engine;
using Dornapel.Game.Play;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The remaining moves, which fly from their counter to the squares where they become special sweets.</summary>
internal sealed class BonusFlights(Level level, BoardView board, Node counter, Gallery art) : Node
{
    private const float Side = 84;

    /// <summary>The number of glows that trail behind each star.</summary>
    private const int GlowCount = 12;

    /// <summary>The distance between two glows, as a share of the whole flight.</summary>
    private const double GlowSpacing = 0.013;

    private readonly Picture star = art["effects/Star"];
    private readonly Picture glow = art["effects/GlowYellow"];

    protected override void Paint(Painter painter)
    {
        painter.Prepare(star, Side, Side);
        painter.Prepare(glow, 2 * Side, 2 * Side);
        foreach (var effect in level.Effects)
        {
            if (effect is not { Name: LevelBonus.Flight, Playing: { } playing }) continue;
            var share = playing.Elapsed / playing.Clip.Length;
            for (var i = GlowCount; i >= 0; i--) Draw(painter, effect, share - i * GlowSpacing, strength: 1 - i / (GlowCount + 1f));
        }
    }

    /// <param name="share">The share of the flight that is over.</param>
    /// <param name="strength">1 for the star itself, and less for each glow behind it.</param>
    private void Draw(Painter painter, Effect effect, double share, float strength)
    {
        if (share < 0) return;
        var start = counter.ToSurface(counter.Size / 2);
        var end = board.SurfaceOf(effect.Place.X, effect.Place.Y);
        // Half of the stars curve to one side, half to the other.
        var rise = effect.Guid % 2 == 0 ? AutoEase.SineIn(share) : AutoEase.SineOut(share);
        var place = new Vector2(float.Lerp(start.X, end.X, (float)share), float.Lerp(start.Y, end.Y, (float)rise));
        painter.Draw(
            glow, place.X, place.Y, 2 * Side, 2 * Side, stretchX: strength, stretchY: strength, opacity: 0.6f * strength, isMoving: true,
            isLight: true);
        // Only the head of the trail shows the star itself.
        if (strength == 1) painter.Draw(star, place.X, place.Y, Side, Side, turn: (float)share * 500, isMoving: true);
    }
}
