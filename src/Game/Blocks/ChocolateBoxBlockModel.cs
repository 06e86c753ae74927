using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Blocks;

/// <summary>A box of chocolates. The first hit removes its lid, and the second scatters its content over the board.</summary>
public sealed class ChocolateBoxBlockModel : SquareGroupBlockModel
{
    public const int Pieces = 5;

    private const double ThrowAcceleration = 25;
    private const double SettleTime = 0.1;
    private const double Interval = 0.1;

    /// <summary>The box stops waiting when the board has been at rest for this number of checks in a row.</summary>
    private const int MaxChecksAtRest = 20;

    public override int PartsAtStart => Pieces;

    public override int PartsLeft => choclatePieces;

    public override int Supply => Pieces;

    public override string Look => Durability > 1 ? "closed" : "open";

    private int choclatePieces = Pieces;

    public ChocolateBoxBlockModel(Level level, IReadOnlyList<MyBoardItemSquarePosition> squares)
        : base(level, SquareGroupBlockType.PurpleChocolateBlock, squares) =>
        Durability = 2;

    /// <summary>The open box waits until there are enough sweets that its chocolates can replace.</summary>
    public override void AnimateDestroy(Hit hit, Action startFall)
    {
        Level.Show(this, State.Open);
        Level.KeepShowing(this, MainPosition);
        Level.Clock.Run(Open(), Level.Life);

        IEnumerable<Wait> Open()
        {
            using var waiting = Level.Waiting.Take("Chocolates");
            var checksAtRest = 0;
            while (checksAtRest < MaxChecksAtRest && Level.PowerUpPlaces.GetRandomPowerUpPosList().Count < Pieces)
            {
                yield return Wait.Seconds(Interval);
                checksAtRest = Level.IsAtRest ? checksAtRest + 1 : 0;
            }

            var delay = 0.0;
            while (choclatePieces > 0)
            {
                choclatePieces--;
                if (Level.FindLandingSquare() is { } target)
                {
                    SpawnChocolateBags(target);
                    continue;
                }
                // Chocolates that find no room fly straight to the goal, one after another.
                delay += Interval;
                Level.Goals.CreateTweenFrom(this, Kind.Goal, delay);
            }
            base.AnimateDestroy(hit, startFall);
        }
    }

    /// <summary>Does nothing, because the box doesn't count for the goal. Its chocolates do, each when it is destroyed.</summary>
    protected override void Release(Hit hit)
    {
    }

    private void SpawnChocolateBags(MyBoardItemSquareModel target) =>
        Level.Throw(this, target, "PurpleChocolateBlock.Piece", ThrowAcceleration, SettleTime,
            () => Level.Obstacles.CreateObstacleItemModel(target, ObstacleItemType.PurpleChocolate1));
}
