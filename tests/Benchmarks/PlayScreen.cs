/*
 * Builds a fixed, crowded play screen on a stage, as a load for measuring frames. The constructor
 * adds the whole scene once; after that the caller draws the stage and calls UpdateMoves with the
 * frame's number, which changes the one text that varies. PlaceOf is shared by the tiles and the
 * nested Sweets node, so both use the same grid.
 */
using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;

namespace Dornapel.Benchmarks;

/// <summary>A busy moment of play: 81 tiles, 81 sweets of which every third moves, 400 particles, panels and text.</summary>
internal sealed class PlayScreen
{
    /// <summary>
    /// Nine squares of 113 make a board 1017 wide and high.
    /// </summary>
    private const float Square = 113;

    private readonly Label moves;

    public PlayScreen(Stage stage)
    {
        var gallery = stage.Gallery;
        var lettering = stage.Lettering;
        // The backdrop, the tiles and the two panels go under this node, which is marked as still.
        // Whatever changes must stay outside it, so the moves, the sweets and the particles are
        // added to the root.
        var back = stage.Root.Add(new Node { Size = stage.Root.Size, Pivot = Vector2.Zero, IsStill = true });
        back.Add(new Sprite(gallery["backdrops/PlayKitchen"]) { Anchor = new(0.5f), Size = stage.Root.Size });
        var board = back.Add(new Node { Size = new(9 * Square), X = 540, Y = 960 });
        // A row has an odd number of squares, so alternating by index gives a chequered board:
        // squares 0 and 9, one above the other, differ too.
        for (var i = 0; i < 81; i++)
            board.Add(new Sprite(gallery[i % 2 == 0 ? "board/Tile" : "board/TileAlternate"]) { Size = new(Square), Place = PlaceOf(i) });

        foreach (var (x, title) in new[] { (180, "Goals"), (900, "Moves") })
        {
            var panel = back.Add(new Panel(gallery["ui/PanelSmall"]) { Size = new(300, 300), X = x, Y = 270 });
            panel.Add(new Label(lettering, title, 36) { X = 150, Y = 50, Colour = Colour.Of("#9a5a24") });
        }
        moves = stage.Root.Add(new Label(lettering, "23", 150) { X = 900, Y = 290, Colour = Colour.Of("#6b3416") });
        // The three goals read 12, 18 and 24, at X 100, 180 and 260.
        for (var goal = 0; goal < 3; goal++)
        {
            stage.Root.Add(new Label(lettering, $"{6 * goal + 12}", 44)
            {
                X = 100 + 80 * goal,
                Y = 300,
                Outline = Colour.Of("#6b3416"),
                OutlineWidth = 5,
            });
        }

        // Size and position equal the board's, so that PlaceOf puts every sweet on its tile.
        stage.Root.Add(new Sweets(gallery) { Size = new(9 * Square), X = 540, Y = 960 });
        var particles = stage.Root.Add(new Particles(gallery, new Dice(1)));
        // The very long Life keeps the particles from running out, so late frames have as much to
        // draw as early ones.
        var crumbs = new Burst
        {
            Pictures = [.. new[] { "Red", "Blue", "Green", "Yellow", "Purple", "Orange" }.Select(colour => $"effects/Crumb{colour}")],
            Count = 400,
            Life = 1e6f,
            Distance = new(0, 500),
            Size = new(20, 44),
            Spin = new(-300, 300),
        };
        particles.Play(crumbs, 540, 960);
    }

    /// <summary>Counts the moves down once a second, from 99 to 10, and then starts again.</summary>
    public void UpdateMoves(int frame)
    {
        // Frame 0 gives 99, frame 60 gives 98, frame 5340 gives 10 and frame 5400 gives 99 again.
        // The frames between leave the text alone, so only one in 60 bears the cost of a new text.
        if (frame % 60 == 0) moves.Text = $"{99 - frame / 60 % 90}";
    }

    /// <summary>
    /// Returns the centre of a square, counted row by row. Square 10 is in column 1 and row 1, so
    /// its centre is at 169.5, 169.5. The row needs the integer division.
    /// </summary>
    private static Vector2 PlaceOf(int square) => new((square % 9 + 0.5f) * Square, (square / 9 + 0.5f) * Square);

    private sealed class Sweets(Gallery gallery) : Node
    {
        /// <summary>
        /// The pictures are looked up once here, so that Paint needs no names.
        /// </summary>
        private readonly Picture[] pictures =
            [.. new[] { "Red", "Blue", "Green", "Yellow", "Purple", "Orange" }.Select(colour => gallery[$"drops/{colour}Color"])];

        protected override void Paint(Painter painter)
        {
            var time = (float)Clock.Now;
            for (var i = 0; i < 81; i++)
            {
                var place = PlaceOf(i);
                // The 27 sweets whose index is a multiple of 3 stretch between 0.9 and 1.1 of
                // their height, with the index shifting the phase so that they don't move in step.
                // The other 54 are drawn plainly. As there are six pictures, the moving ones are
                // only Red (0) and Yellow (3).
                if (i % 3 > 0) painter.Draw(pictures[i % pictures.Length], place.X, place.Y, Square, Square);
                else painter.Draw(pictures[i % pictures.Length], place.X, place.Y, Square, Square,
                    stretchY: 1 + 0.1f * MathF.Sin(time * 9 + i), isMoving: true);
            }
        }
    }
}
