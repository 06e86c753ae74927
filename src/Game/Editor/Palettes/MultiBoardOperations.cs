using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>The parts of a board that are played one after another.</summary>
public sealed class MultiBoardOperations : Palette
{
    public MultiBoardOperations(LevelEditorManager editor) : base(editor, EditorSection.Areas)
    {
        Title.Put(Bench.Tool("Add", Text("AddArea"), () => editor.Edit(board => board.GenerateMultiBoardItem())));
        Put(
            Rows(() => Level.multiBoardBase.Select(area => area.index), MultiBoardItem),
            Bench.When(() => Level.multiBoardBase.Count == 0, Bench.Note(Text("AreasNote"))),
            Bench.When(() => Level.multiBoardBase.Count > 1,
                Verdict(() => editor.Findings.FirstOrDefault(found => found.Kind == CheckKind.Areas) is { } odd
                ? (false, odd.Text)
                : (true, Text("SameSize")))),
            Bench.When(() => Level.candyPortalData.Count > 0,
                Bench.Stack(Bench.Rule(), Bench.Heading("Portals", Names.Of(EditorSection.Portals)))),
            new PortalList(editor));
    }

    private static string SizeOf(MultiBoardBaseData area) => $"{area.endX - area.startX + 1} × {area.endY - area.startY + 1}";

    private Column MultiBoardItem(int index, int place)
    {
        var name = Text("Area", index);
        var remove = Bench.Tool("Delete", Text("RemoveKind", ("kind", name)), RemoveMultiBoardItem);
        remove.Look = null;
        var boardIndexText = Bench.Say(Text("BoardIndex", index));
        var isSeperatedToggle = Bench.Tick(Text("Separated"), () => GetMultiBoardData().isSeparated, SetToggle);
        var card = Bench.Stack(
            Bench.Line(new Row(0) { Size = new(24), Corner = 6, Fill = EditorMarks.ColourOfArea(place) },
                Bench.Filling(boardIndexText), remove),
            SquareSetting(Text("Start"), () => new(GetMultiBoardData().startX, GetMultiBoardData().startY), SetBoardStartSquare,
                Words.Join(name, ", ", Text("Start"))),
            SquareSetting(Text("End"), () => new(GetMultiBoardData().endX, GetMultiBoardData().endY), SetBoardEndSquare,
                Words.Join(name, ", ", Text("End"))),
            Bench.Line(
                isSeperatedToggle,
                Bench.Say(() => SizeOf(GetMultiBoardData()), Bench.Small, BenchInk.Quiet)));
        (card.Padding, card.Spacing) = (new(16, 8), 6);
        return Bench.Follow(card, _ => card.Ground = Bench.Art(Tools.Pick?.Name.Contains(name + ",") == true ? "CardChosen" : "Card"));

        MultiBoardBaseData GetMultiBoardData() => Level.multiBoardBase[place];

        void RemoveMultiBoardItem() => Change(level => level.multiBoardBase.RemoveAt(place));

        bool SetBoardStartSquare(Square at) => Set(area => area.SetStartPosition(at.SquareCol, at.SquareRow));

        bool SetBoardEndSquare(Square at) => Set(area => area.SetEndPosition(at.SquareCol, at.SquareRow));

        void SetToggle(bool isOn) => Set(area => area.isSeparated = isOn);

        // The two corners may be any that lie opposite each other.
        bool Set(Action<MultiBoardBaseData> change) => Change(level =>
        {
            var area = level.multiBoardBase[place];
            change(area);
            var (startX, startY, endX, endY) = (area.startX, area.startY, area.endX, area.endY);
            area.SetStartPosition(Math.Min(startX, endX), Math.Min(startY, endY));
            area.SetEndPosition(Math.Max(startX, endX), Math.Max(startY, endY));
        });
    }
}
