using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.PowerUps;

/// <summary>Blasts: rings that spread from a centre. One ring further out, things only shake.</summary>
public sealed class BombConsumer(Level level, MyPowerBoostHandler powerUps)
{
    private const int BombRadius = 2;
    private const int TNTRadius = 3;
    private const int BombBombRadius = 4;

    private readonly MyBoardManager board = level.Board;

    public List<MyBoardItemSquarePosition> GetBombTriggerPositions(MyBoardItemSquarePosition centre) => GetRings(centre, BombRadius);

    public List<MyBoardItemSquarePosition> GetBombBombTriggerPositions(MyBoardItemSquarePosition centre) => GetRings(centre, BombBombRadius);

    public void ConsumeBomb(MyBoardItemSquarePosition centre) => Explode("Bomb", centre, BombRadius, [centre]);

    /// <summary>The blast of the booster. It takes the sweet in its middle too.</summary>
    public void ConsumeTNT(MyBoardItemSquarePosition centre) => Explode("GasBurst", centre, TNTRadius, [centre], takesCentre: true);

    public void ConsumeBombBomb(MyBoardItemSquarePosition primary, MyBoardItemSquarePosition centre) =>
        Explode("BombBomb", centre, BombBombRadius, [primary, centre]);

    private List<MyBoardItemSquarePosition> GetRings(MyBoardItemSquarePosition centre, int radius) =>
        [.. Enumerable.Range(1, radius).SelectMany(ring => BombRings.Get(board, centre, ring))];

    private void Explode(
        string picture, MyBoardItemSquarePosition centre, int radius, MyBoardItemSquarePosition[] spent, bool takesCentre = false)
    {
        var id = level.GetNewId();
        var squares = GetRings(centre, radius);
        var hold = board.LockSquares(squares.Concat(spent), picture);
        var carpet = false;
        var blast = level.Perform(new Effect(level.GetNewId(), picture, (centre.SquareCol, centre.SquareRow)), PowerUpClip.Explode)
            .At(PowerUpClip.Wave, () => powerUps.ShockWave.ShakeAllClose(centre))
            .At(PowerUpClip.Destroy, StrikeCentre);
        for (var ring = 1; ring <= radius; ring++)
        {
            var number = ring;
            blast.At(PowerUpClip.Destroy, ring - 1, () => StrikeRing(number));
        }
        blast.At(PowerUpClip.Destroy, radius, () =>
        {
            foreach (var pos in BombRings.Get(board, centre, radius + 1))
                if (!board.IsLocked(pos)) powerUps.ShockWave.Shake(pos, centre);
        });
        blast.At(Mark.StartFall, () =>
        {
            hold.Dispose();
            squares.Add(centre);
            level.Gravity.FindSquareGravities(squares);
            foreach (var pos in squares) level.Matches.CheckLocalMatch(pos);
        });

        void StrikeCentre()
        {
            carpet = level.BackCarpet?.CanSpreadBackCarpet(centre) == true;
            if (takesCentre) powerUps.TriggerByBomb(id, centre, centre);
            else level.Hits.TriggerEvent(new(centre, TriggeredSourceType.PowerBoost, id, DropItemType.Bomb));
            level.Events.RaiseSquareLit(centre);
            level.BreakableRopes?.TriggerBreakableRopePositions(centre, 0);
        }

        void StrikeRing(int ring)
        {
            foreach (var pos in BombRings.Get(board, centre, ring))
            {
                if (carpet) level.BackCarpet?.CreateBackCarpetAt(pos);
                powerUps.TriggerByBomb(id, centre, pos);
            }
            // The outermost ropes hold out against the booster's blast.
            if (!takesCentre || ring < radius) level.BreakableRopes?.TriggerBreakableRopePositions(centre, ring);
        }
    }
}
