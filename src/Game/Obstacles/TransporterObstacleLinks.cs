using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Logging;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Obstacles;

/// <summary>Joins the pieces on the squares into belts. Each belt runs in a circle, on the board or through a pair of portals.</summary>
internal sealed class TransporterObstacleLinks(MyBoardManager board, Log log)
{
    /// <summary>Returns every belt, with its pieces in the order of travel. Pieces that lead nowhere are taken off the board.</summary>
    public List<List<TransporterObstacleModel>> Join(IEnumerable<TransporterObstaclePortalData> portals)
    {
        var transporterObstacles = board.GetAllSquares.Select(square => square.Belt).OfType<TransporterObstacleModel>().ToList();
        var otherEnds = PairPortals(portals);
        // At a dead end, a piece leads to itself.
        foreach (var piece in transporterObstacles) piece.Next = FindNext(piece, otherEnds) ?? piece;
        var belts = new List<List<TransporterObstacleModel>>();
        var joined = new HashSet<TransporterObstacleModel>();
        foreach (var piece in transporterObstacles)
        {
            if (joined.Contains(piece) || Follow(piece, maxPieces: transporterObstacles.Count) is not { } belt) continue;
            foreach (var part in belt) part.Next.Previous = part;
            joined.UnionWith(belt);
            belts.Add(belt);
        }
        RemoveLoose(transporterObstacles.FindAll(piece => !joined.Contains(piece)));
        return belts;
    }

    private Dictionary<MyBoardItemSquarePosition, MyBoardItemSquarePosition> PairPortals(IEnumerable<TransporterObstaclePortalData> portals)
    {
        var otherEnds = new Dictionary<MyBoardItemSquarePosition, MyBoardItemSquarePosition>();
        foreach (var portal in portals.GroupBy(end => end.index, end => new MyBoardItemSquarePosition(end.x, end.y)))
        {
            var ends = portal.ToList();
            if (ends.Count == 2 && ends[0] != ends[1]
                && ends.TrueForAll(end => board.Contains(end) && board[end].Belt is not null && !otherEnds.ContainsKey(end)))
            {
                otherEnds.Add(ends[0], ends[1]);
                otherEnds.Add(ends[1], ends[0]);
            }
            else
            {
                var given = string.Join(' ', ends);
                log.Warn($"Belt portal {portal.Key} needs two squares with belts and without other portals, not {given}: it is left out.");
            }
        }
        return otherEnds;
    }

    private TransporterObstacleModel? FindNext(
        TransporterObstacleModel piece, Dictionary<MyBoardItemSquarePosition, MyBoardItemSquarePosition> otherEnds)
    {
        var ahead = board[piece.Position + piece.Direction];
        // A belt that would run off the board enters the portal on its last square, and continues at the portal's other end.
        piece.IsTransporterEnter = !ahead.IsBase && otherEnds.ContainsKey(piece.Position);
        if (piece.IsTransporterEnter) return board[otherEnds[piece.Position]].Belt;
        if (ahead.Belt is not null) return ahead.Belt;
        // The belt turns towards another piece beside it, but never back.
        return FourNeighbours.Where(side => side != piece.Direction * -1).Select(side => board[piece.Position + side].Belt)
            .FirstOrDefault(next => next is not null);
    }

    /// <summary>Returns the circle of pieces that starts with the given one, or null if the belt never leads back to it.</summary>
    private static List<TransporterObstacleModel>? Follow(TransporterObstacleModel first, int maxPieces)
    {
        var belt = new List<TransporterObstacleModel> { first };
        while (belt[^1].Next != first)
        {
            if (belt.Count == maxPieces) return null;
            belt.Add(belt[^1].Next);
        }
        return belt.Count > 1 ? belt : null;
    }

    private void RemoveLoose(List<TransporterObstacleModel> transporterObstacles)
    {
        if (transporterObstacles.Count == 0) return;
        foreach (var piece in transporterObstacles) board[piece.Position].Belt = null;
        var squares = string.Join(' ', transporterObstacles.Select(piece => piece.Position));
        log.Warn($"The belt at {squares} does not lead back to its start: it is left out.");
    }
}
