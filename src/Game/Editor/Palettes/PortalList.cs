using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>A row for each portal. Portals that lack an end are red.</summary>
public sealed class PortalList : EditorPanel
{
    public PortalList(LevelEditorManager editor) : base(editor) => Put(
        Rows(() => Level.candyPortalData.Select(portal => (portal.Entry, portal.Exit)), (ends, place) => Pair(
            place + 1, ("PortalIn", ends.Entry), ("PortalOut", ends.Exit), board => board.RemovePortal(place))),
        Rows(() => Level.transporterObstaclePortals.GroupBy(end => end.index, end => (Square?)new Square(end.x, end.y))
            .Select(ends => (ends.Key, First: ends.First(), Second: ends.ElementAtOrDefault(1))), (belt, _) => Pair(
            belt.Key, ("BeltPortal", belt.First), ("BeltPortal", belt.Second),
            board => board.Level.transporterObstaclePortals.RemoveAll(end => end.index == belt.Key))));

    private Row Pair(int portalIndex, (string Mark, Square? At) first, (string Mark, Square? At) second, Action<CandyBoard> remove)
    {
        var cross = Bench.Cross(Text("RemovePortal", portalIndex), () => Manager.Edit(remove));
        var card = Bench.Card(End(first.Mark, first.At, 112), Bench.Icon("Next", 22), End(second.Mark, second.At, 0), new Spacer(), cross);
        if (first.At is null || second.At is null) card.Ground = Bench.Art("CardFault");
        return card;

        Row End(string mark, Square? at, float width)
        {
            var badge = at is null ? Bench.Icon("Fault", 28) : Bench.Picture($"editor/Mark{mark}", 38);
            if (at is not null) badge.Add(Bench.Say($"{portalIndex}", Bench.Small, BenchInk.Ground)).Anchor = new(0.5f, 0.46f);
            var words = at is { } square ? Bench.Say(KindNames.Of(square)) : Bench.Say(Text("NotSet"), ink: BenchInk.Fault);
            return new(Gap.Tiny, badge, words) { Width = width, Align = Align.Left };
        }
    }
}
