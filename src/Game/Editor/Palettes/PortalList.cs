/*
 * Lists the portals of the level, first those for sweets and then those for belts, with a cross on
 * each row to remove the portal. The two kinds are stored differently: a sweet portal is one entry
 * with two ends, while belt ends are separate entries joined by a shared index. Both are brought
 * into the same form and drawn by Pair, where a missing end is null.
 */
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>A row for each portal. Portals that lack an end are red.</summary>
public sealed class PortalList : EditorPanel
{
    public PortalList(LevelEditorManager editor) : base(editor)
    {
        var portals = Rows(() => Level.candyPortalData.Select(portal => (portal.Entry, portal.Exit)), PortalRow);
        var beltPortals = Rows(BeltPortals, BeltPortalRow);
        Put(portals, beltPortals);
    }

    /// <summary>
    /// Groups the belt ends by index. Within a group they keep their order in the level, so the end
    /// listed earlier comes first.
    /// </summary>
    private IEnumerable<(int Index, Square? First, Square? Second)> BeltPortals()
    {
        foreach (var portal in Level.transporterObstaclePortals.GroupBy(end => end.index, end => new Square(end.x, end.y)))
        {
            // A lone end leaves the second one null, which marks the row as faulty.
            Square? second = portal.Count() > 1 ? portal.ElementAt(1) : null;
            yield return (portal.Key, portal.First(), second);
        }
    }

    /// <summary>
    /// The place in the list identifies the portal for removal, and the number shown is one higher:
    /// index 0 is portal 1.
    /// </summary>
    private Row PortalRow((Square? Entry, Square? Exit) portal, int index) =>
        Pair(index + 1, ("PortalIn", portal.Entry), ("PortalOut", portal.Exit), board => board.RemovePortal(index));

    /// <summary>
    /// The portal's own index is shown unchanged, and removal takes every end that carries it; the
    /// place of the row plays no part.
    /// </summary>
    private Row BeltPortalRow((int Index, Square? First, Square? Second) portal, int _) =>
        Pair(portal.Index, ("BeltPortal", portal.First), ("BeltPortal", portal.Second),
            board => board.Level.transporterObstaclePortals.RemoveAll(end => end.index == portal.Index));

    private Row Pair(int number, (string Mark, Square? At) first, (string Mark, Square? At) second, Action<CandyBoard> remove)
    {
        var cross = Bench.Cross(Text("RemovePortal", number), () => Manager.Edit(remove));
        var firstEnd = End(first.Mark, first.At);
        // Aligns the arrows of all rows.
        firstEnd.Width = 112;
        var card = Bench.Card(firstEnd, Bench.Icon("Next", 22), End(second.Mark, second.At), new Spacer(), cross);
        if (first.At is null || second.At is null) card.Ground = Bench.Art("CardFault");
        return card;

        // Both ends of a portal bear its number on their badges, so they can be matched by eye.
        Row End(string mark, Square? at)
        {
            if (at is not { } square) return Line(Bench.Icon("Fault", 28), Bench.Say(Text("NotSet"), ink: BenchInk.Fault));
            var badge = Bench.Picture($"editor/Mark{mark}", 38);
            badge.Add(Bench.Say($"{number}", Bench.Small, BenchInk.Ground)).Anchor = new(0.5f, 0.46f);
            return Line(badge, Bench.Say(KindNames.Of(square)));
        }

        static Row Line(Node badge, Label words) => new(Gap.Tiny, badge, words) { Align = Align.Left };
    }
}
