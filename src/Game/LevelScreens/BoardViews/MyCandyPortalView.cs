using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.LevelScreens;

/// <summary>One end of a portal, for what falls or for a belt. Ends that belong together have the same colour.</summary>
/// <param name="Turn">Degrees by which the way through it is turned from straight down.</param>
/// <param name="Colour">The number of its pictures.</param>
internal readonly record struct MyCandyPortalView(MyBoardItemSquarePosition Pos, bool IsWayIn, float Turn, int Colour)
{
    private const int Colours = 3;

    /// <summary>Portals side by side that lead the same way read as one wide one, so they share a colour.</summary>
    public static List<MyCandyPortalView> Find(Level level)
    {
        var falls = level.Portals.All.Select(portal => (In: portal.InPosition, Out: portal.OutPosition, InTurn: 0.0, OutTurn: 0.0));
        var belts = level.Board.GetAllSquares.Select(square => square.Belt).Where(belt => belt is { IsTransporterEnter: true })
            .Select(belt => (In: belt!.Position, Out: belt.Next.Position, InTurn: belt.PortalTurn, OutTurn: belt.Next.PortalTurn));
        var ends = new List<MyCandyPortalView>();
        foreach (var (number, group) in falls.Concat(belts).GroupBy(portal => portal.Out - portal.In).Index())
        {
            foreach (var portal in group)
            {
                ends.Add(new(portal.In, true, (float)portal.InTurn, number % Colours + 1));
                ends.Add(new(portal.Out, false, (float)portal.OutTurn, number % Colours + 1));
            }
        }
        return ends;
    }

    /// <summary>A place on the way through its square, so many squares beyond the middle.</summary>
    public Stance At(double beyond)
    {
        var (sin, cos) = Math.SinCos(Turn * Math.PI / 180);
        return Stance.At(Pos.SquareCol + sin * beyond, Pos.SquareRow - cos * beyond) with { Turn = Turn };
    }
}
