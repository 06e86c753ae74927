/*
 * Builds a five by five board of sweets and plays an endless demonstration on it. The constructor
 * lays out tiles and sweets, recording each sweet with its offset from the centre, then starts the
 * coroutine Play on the real clock. Play looks up the two swiped pieces by offset, works out once
 * which sweets the hint destroys, and repeats the swipe, the bursts and the reset.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>A small board on which a hand repeats a trick: it swipes two pieces together, and they go off.</summary>
public sealed class LoadingHintBoard : Node
{
    /// <summary>The time until the player has seen the trick.</summary>
    public const double Seconds = 0.85;

    private const int SquaresPerSide = 5;
    private const float Pitch = 128;
    private const float Rim = 46;
    private const double SwipeAt = 0.25;
    private const double SwipeTime = 0.2;

    private static readonly string[] Colours = ["Blue", "Yellow", "Green", "Purple", "Orange", "Red"];
    private static readonly Colour Shade = Colour.Of("#3a1a5a88");
    private static readonly Vector2 SecondPieceOffset = Vector2.UnitX;

    private readonly List<(Vector2 Offset, Sprite Sweet)> sweets = [];

    public LoadingHintBoard(Ui ui, BurstLibrary bursts, LoadingHint hint)
    {
        Size = new(SquaresPerSide * Pitch + 2 * Rim);
        Clock = ui.Stage.Clocks.Real;
        var ground = Add(new Panel(ui.Art["ui/PanelSmall"]) { Size = Size, Pivot = TopLeft });
        var middle = Add(new Node { Anchor = new(0.5f) });
        for (var i = 0; i < SquaresPerSide * SquaresPerSide; i++)
        {
            var column = i % SquaresPerSide;
            var row = i / SquaresPerSide;
            var offset = new Vector2(column - 2, row - 2);
            var isFirst = offset == Vector2.Zero;
            var isSecond = offset == SecondPieceOffset;
            // The ground's places start at its top left corner, so half the size is added. The
            // middle node is anchored at the centre and takes plain offsets.
            ground.Add(ui.Picture(i % 2 == 0 ? "board/Tile" : "board/TileAlternate", Pitch)).Place = Size / 2 + offset * Pitch;

            // The index moves by one along a row and by two down a column, so these shaded
            // neighbours never share a colour.
            var otherPicture = $"{Colours[(column + 2 * row) % Colours.Length]}Color";
            var picture = isFirst ? hint.First : isSecond ? hint.Second : otherPicture;
            var sweet = middle.Add(ui.Picture($"drops/{picture}", Pitch - 12));
            sweet.Place = offset * Pitch;
            sweet.Tint = isFirst || isSecond ? Colour.None : Shade;
            sweets.Add((offset, sweet));
        }

        var sparks = middle.Add(new Particles(ui.Art, new Dice(seed: 1)) { Order = 2, Expected = [bursts["Flash"], bursts["Stars"]] });
        var hand = middle.Add(ui.Picture("ui/Hand", 170));
        hand.Pivot = new(0.2f, 0.1f);
        hand.Order = 3;
        // Play never finishes by itself. The board's Life ends it.
        Clock.Run(Play(hint, hand, place =>
        {
            sparks.Play(bursts["Flash"], place.X, place.Y);
            sparks.Play(bursts["Stars"], place.X, place.Y);
        }), Life);
    }

    private IEnumerable<Wait> Play(LoadingHint hint, Node hand, Action<Vector2> spark)
    {
        var first = At(Vector2.Zero);
        var second = At(SecondPieceOffset);
        first.Order = 1;
        // Hits gets offsets from the second piece, where the swipe ends. The swiped pair is
        // included whatever the hint answers.
        var destroyed = sweets.FindAll(entry => entry.Sweet == first || entry.Sweet == second
            || hint.Hits(entry.Offset - SecondPieceOffset, entry.Sweet.Picture == second.Picture));
        while (true)
        {
            hand.Place = new(0, 30);
            hand.Opacity = 1;
            yield return Wait.Seconds(SwipeAt);
            hand.MoveTo(Pitch, 30, SwipeTime, AutoEase.SineInOut).Then().FadeOut(0.15);
            first.MoveTo(Pitch, 0, SwipeTime, AutoEase.SineInOut);
            yield return Wait.Seconds(SwipeTime);

            foreach (var (offset, sweet) in destroyed)
            {
                // The blast spreads from the second piece at 0.04 s per square. The farthest
                // corner, three columns and two rows away, starts after about 0.14 s and is gone
                // at about 0.32 s, well within the 0.8 s wait below.
                sweet.Begin().Wait(0.04 * (offset - SecondPieceOffset).Length()).Then(() => spark(sweet.Place))
                    .Grow(1.25f, 0.06).Then().Shrink(0, 0.12);
            }
            yield return Wait.Seconds(0.8);

            // The first piece is shrunk to nothing now, so its jump back to the centre can't be
            // seen. It must come before the growing.
            first.Place = Vector2.Zero;
            foreach (var (_, sweet) in destroyed) sweet.Grow(1, 0.25, AutoEase.BackOut);
            yield return Wait.Seconds(0.3);
        }
    }

    private Sprite At(Vector2 offset) => sweets.Find(entry => entry.Offset == offset).Sweet;
}
