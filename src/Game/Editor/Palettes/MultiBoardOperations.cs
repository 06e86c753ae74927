/*
 * Shows a card for each area of the level, where the designer picks its two corners, marks it as
 * separated or removes it. A card finds its area by its place in the list and writes through
 * Change. Picked corners go through SetCorners, which stores them sorted in the level but
 * remembers them unsorted in the card, and Corners hands them back for the next pick. Portals are
 * listed below the areas.
 */
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>The areas of a board, which are played one after another.</summary>
public sealed class MultiBoardOperations : Palette
{
    public MultiBoardOperations(LevelEditorManager editor) : base(editor, EditorSection.Areas)
    {
        Title.Put(Bench.Tool("Add", Text("AddArea"), () => editor.Edit(board => board.GenerateMultiBoardItem())));
        // The verdict on the areas appears from two areas on; it is good as long as the findings
        // hold none of the kind Areas.
        Put(
            Rows(() => Level.multiBoardBase.Select(area => area.index), MultiBoardItem),
            Bench.When(() => Level.multiBoardBase.Count == 0, Bench.Note(Text("AreasNote"))),
            Bench.When(() => Level.multiBoardBase.Count > 1,
                Verdict(() => editor.Findings.FirstOrDefault(found => found.Kind == CheckKind.Areas) is { } finding
                    ? (false, finding.Text)
                    : (true, Text("SameSize")))),
            Bench.When(() => Level.candyPortalData.Count > 0,
                Bench.Stack(Bench.Rule(), Bench.Heading("Portals", Names.Of(EditorSection.Portals)))),
            new PortalList(editor));
    }

    /// <summary>
    /// Both corners belong to the area, hence the 1 added: columns 2 to 5 make a width of 4.
    /// </summary>
    private static string SizeOf(MultiBoardBaseData area) => $"{area.endX - area.startX + 1} × {area.endY - area.startY + 1}";

    /// <summary>
    /// The area number serves for display, while the place finds the area in the list and picks its
    /// colour.
    /// </summary>
    private Column MultiBoardItem(int areaNumber, int place)
    {
        var name = Text("Area", areaNumber);
        (Square Start, Square End) cornersAsSet = default;
        var remove = Bench.Tool("Delete", Text("RemoveKind", ("kind", name)), RemoveMultiBoardItem);

        // The button needs no frame of its own inside the card.
        remove.Look = null;
        var boardIndexText = Bench.Say(Text("BoardIndex", areaNumber));
        var isSeperatedToggle = Bench.Tick(Text("Separated"), () => GetMultiBoardData().isSeparated, SetToggle);
        var colourSample = new Row(Gap.None) { Size = new(24), Corner = 6, Fill = EditorMarks.ColourOfArea(place) };
        var card = Bench.Stack(
            Bench.Line(colourSample, Bench.Filling(boardIndexText), remove),
            SquareSetting(Text("Start"), () => Corners().Start, SetBoardStartSquare,
                Words.Join(name, ", ", Text("Start"))),
            SquareSetting(Text("End"), () => Corners().End, SetBoardEndSquare,
                Words.Join(name, ", ", Text("End"))),
            Bench.Line(
                isSeperatedToggle,
                Bench.Say(() => SizeOf(GetMultiBoardData()), Bench.Small, BenchInk.Quiet)));
        card.Padding = new(16, 8);
        card.Spacing = 6;

        return Bench.Follow(card, _ => card.Ground = Bench.Art(IsPickingCorner() ? "CardChosen" : "Card"));

        // The name of the pick is then, for example, "Pick: Area 1, Start".
        bool IsPickingCorner() => Tools.Pick?.Name.Contains(name + ",") == true;

        // Looked up on each call instead of being kept, so the card reads the level as it stands
        // now.
        MultiBoardBaseData GetMultiBoardData() => Level.multiBoardBase[place];

        void RemoveMultiBoardItem() => Change(level => level.multiBoardBase.RemoveAt(place));

        bool SetBoardStartSquare(Square at) => SetCorners(at, Corners().End);

        bool SetBoardEndSquare(Square at) => SetCorners(Corners().Start, at);

        void SetToggle(bool isOn) => Change(level => level.multiBoardBase[place].isSeparated = isOn);

        // The start may lie beyond the end, because the designer moves the corners one after the other.
        bool SetCorners(Square start, Square end)
        {
            // Remembered before the level changes, so that Corners can match the new area with the
            // pick. A start of 5,5 with an end of 2,7 is stored as 2,5 to 5,7, yet the card still
            // shows 5,5 and 2,7, and the next end is paired with 5,5.
            cornersAsSet = (start, end);
            var (low, high) = Sorted(cornersAsSet);
            return Change(level =>
            {
                level.multiBoardBase[place].SetStartPosition(low.SquareCol, low.SquareRow);
                level.multiBoardBase[place].SetEndPosition(high.SquareCol, high.SquareRow);
            });
        }

        // Returns the corners as the designer set them, unless the area has been changed in another way since.
        (Square Start, Square End) Corners()
        {
            var area = GetMultiBoardData();
            var corners = (new Square(area.startX, area.startY), new Square(area.endX, area.endY));
            // If the area differs from the sorted pick, for example because another edit changed
            // it, the pick is out of date and the level's own corners count.
            return Sorted(cornersAsSet) == corners ? cornersAsSet : corners;
        }
    }

    /// <summary>
    /// Each axis is sorted by itself, so the results need not be corners that were passed in: 4,1
    /// and 2,6 give 2,1 and 4,6.
    /// </summary>
    private static (Square Low, Square High) Sorted((Square One, Square Other) corners)
    {
        var ((x, y), (otherX, otherY)) = corners;
        return (new(Math.Min(x, otherX), Math.Min(y, otherY)), new(Math.Max(x, otherX), Math.Max(y, otherY)));
    }
}
