/*
 * Sets off three kinds of blast, which differ in radius and animation: the bomb, the gas bottle
 * and the larger combo. Each Consume method starts its animation and hands it to Explode, which
 * locks the squares at once and ties the strikes, ring by ring, to marks of that clip. The squares
 * stay locked until the fall mark, when gravity and the match check take over. The position
 * getters build on the same rings, so they give the squares that a blast locks, without its
 * centre.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Clips;

namespace Dornapel.Game.PowerUps;

/// <summary>Blasts, which spread from a centre in rings. The ring beyond the last one only shakes.</summary>
public sealed class BombConsumer(Level level, MyPowerBoostHandler powerUps)
{
    private const int BombRadius = 2;
    private const int GasBottleRadius = 3;
    private const int BombBombRadius = 4;

    private readonly MyBoardManager board = level.Board;

    private MyPowerBoostAnimHelper Animations => powerUps.PowerUpAnimationHelper;

    public List<MyBoardItemSquarePosition> GetBombTriggerPositions(MyBoardItemSquarePosition centre) => GetRings(centre, BombRadius);

    /// <summary>The squares around the centre that the gas bottle hits.</summary>
    public List<MyBoardItemSquarePosition> GetTNTTriggerPositions(MyBoardItemSquarePosition centre) => GetRings(centre, GasBottleRadius);

    public List<MyBoardItemSquarePosition> GetBombBombTriggerPositions(MyBoardItemSquarePosition centre) =>
        GetRings(centre, BombBombRadius);

    public void ConsumeBomb(MyBoardItemSquarePosition centre)
    {
        var blast = Animations.AnimateBomb(centre, isTNT: false);
        Explode(blast, centre, BombRadius, GetBombTriggerPositions(centre));
    }

    /// <summary>Uses the gas bottle. Its blast also takes the sweet in the middle.</summary>
    public void ConsumeTNT(MyBoardItemSquarePosition centre)
    {
        var blast = Animations.AnimateBomb(centre, isTNT: true);
        Explode(blast, centre, GasBottleRadius, GetTNTTriggerPositions(centre));
    }

    public void ConsumeBombBomb(MyBoardItemSquarePosition centre)
    {
        var blast = Animations.AnimateBombBomb(centre);
        Explode(blast, centre, BombBombRadius, GetBombBombTriggerPositions(centre));
    }

    private List<MyBoardItemSquarePosition> GetRings(MyBoardItemSquarePosition centre, int radius) =>
        [.. Enumerable.Range(1, radius).SelectMany(ring => BombRings.Get(board, centre, ring))];

    /// <summary>
    /// The radius also tells the kinds of blast apart, so the three constants must differ. It can
    /// be at most 4, because the shake needs one ring more and BombRings has five.
    /// </summary>
    private void Explode(Playing blast, MyBoardItemSquarePosition centre, int radius, List<MyBoardItemSquarePosition> positionsAround)
    {
        var id = level.GetNewId();
        var isGasBottle = radius == GasBottleRadius;
        var isCombo = radius == BombBombRadius;
        // In the middle of an open board, a bomb locks 8 + 12 squares around it and the centre, 21
        // in all.
        List<MyBoardItemSquarePosition> positionsToRemove = [.. positionsAround, centre];
        var hold = board.LockSquares(positionsToRemove, isCombo ? "ConsumeBombBomb" : "ConsumeBomb");
        var carryBackCarpet = false;

        if (isCombo) blast.At(PowerUpClip.StartWave, () => powerUps.ShockWave.ShakeAllClose(centre));
        // This shares phase 0 with ring 1 and is registered before it, because it sets
        // carryBackCarpet, which the rings read.
        blast.At(PowerUpClip.DestroyPhase, number: 0, StrikeCentre);
        // Ring 1 is struck in phase 0 and ring 3, the last of the gas bottle, in phase 2. Its
        // shake then follows in phase 3.
        foreach (var ring in Enumerable.Range(1, radius)) blast.At(PowerUpClip.DestroyPhase, number: ring - 1, () => StrikeRing(ring));
        blast.At(PowerUpClip.DestroyPhase, number: radius, () => ShakeByBomb(centre, radius + 1));
        blast.At(Mark.StartFall, () =>
        {
            // The lock ends before the gravity and match checks, so that it doesn't hold back the
            // squares they look at.
            hold.Dispose();
            level.Gravity.FindSquareGravities(positionsToRemove);
            foreach (var pos in positionsToRemove) level.Matches.CheckLocalMatch(pos);
        });

        void StrikeCentre()
        {
            carryBackCarpet = level.BackCarpet?.CanSpreadBackCarpet(centre) == true;
            // For blocks that count each effect only once, a single bomb is two effects: its centre and its rings.
            var centreId = isGasBottle || isCombo ? id : Hit.NoId;
            // The centre of a gas bottle is hit in the same way as its rings. Otherwise the centre
            // gets a direct hit as a bomb.
            if (isGasBottle) powerUps.TriggerByBomb(centreId, centre, pos: centre);
            else level.Hits.TriggerEvent(new(centre, TriggeredSourceType.PowerBoost, centreId, DropItemType.Bomb));
            level.Events.AnimateSquareView(centre);
            level.BreakableRopes?.TriggerBreakableRopePositions(centre, ring: 0);
        }

        void StrikeRing(int ring)
        {
            foreach (var pos in BombRings.Get(board, centre, ring))
            {
                if (carryBackCarpet) level.BackCarpet?.CreateBackCarpetAt(pos);
                powerUps.TriggerByBomb(id, centre, pos);
            }
            // The outermost ropes withstand the gas bottle.
            if (!isGasBottle || ring < radius) level.BreakableRopes?.TriggerBreakableRopePositions(centre, ring);
        }
    }

    private void ShakeByBomb(MyBoardItemSquarePosition centre, int ring)
    {
        // The blast's own locks end one ring further in, so a square skipped here is locked by
        // something else.
        foreach (var pos in BombRings.Get(board, centre, ring))
            if (!board.IsLocked(pos)) powerUps.ShockWave.Shake(pos, awayFrom: centre, source: centre);
    }
}
