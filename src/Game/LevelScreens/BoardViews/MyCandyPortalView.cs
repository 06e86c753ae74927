using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.LevelScreens;

/// <summary>One end of a portal, for falling pieces or for a belt. Both ends have the same colour.</summary>
/// <param name="Turn">The direction of the path through the portal, in degrees counter-clockwise from straight down.</param>
/// <param name="Colour">The number in the names of its pictures.</param>
internal readonly record struct MyCandyPortalView(MyBoardItemSquarePosition Pos, bool IsWayIn, float Turn, int Colour)
{
    private const int Colours = 3;

    /// <summary>
    /// Returns both ends of all portals. Portals with the same direction and length share a colour, because side by side they look like
    /// one wide portal.
    /// </summary>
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
                ends.Add(new(portal.In, IsWayIn: true, (float)portal.InTurn, number % Colours + 1));
                ends.Add(new(portal.Out, IsWayIn: false, (float)portal.OutTurn, number % Colours + 1));
            }
        }
        return ends;
    }

    /// <summary>Returns a place on the path through the portal, this many squares beyond the middle of its square.</summary>
    public Stance At(double beyond)
    {
        var (right, down) = Math.SinCos(Turn * Math.PI / 180);
        return Stance.At(Pos.SquareCol + right * beyond, Pos.SquareRow - down * beyond) with { Turn = Turn };
    }
}
