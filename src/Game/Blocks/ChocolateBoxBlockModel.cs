using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Blocks;

/// <summary>A box of chocolates. The first hit takes its lid, the second scatters what is inside over the board.</summary>
public sealed class ChocolateBoxBlockModel : SquareGroupBlockModel
{
    public const int Pieces = 5;

    private const double TweenSpeed = 25;
    private const double SettleTime = 0.1;
    private const double Interval = 0.1;

    /// <summary>Looks for more places, while the board lies still, before it is content with fewer.</summary>
    private const int Patience = 20;

    public override int PartsAtStart => Pieces;

    public override int PartsLeft => choclatePieces;

    public override int Supply => Pieces;

    public override string Look => Durability > 1 ? "closed" : "open";

    private int choclatePieces = Pieces;

    public ChocolateBoxBlockModel(Level level, IReadOnlyList<MyBoardItemSquarePosition> squares)
        : base(level, SquareGroupBlockType.PurpleChocolateBlock, squares) =>
        Durability = 2;

    /// <summary>The open box waits for enough sweets to throw its chocolates on.</summary>
    public override void AnimateDestroy(Hit hit, Action startFall)
    {
        Level.Show(this, State.Open);
        Level.Leave(this, MainPosition);
        Level.Clock.Run(Open(), Level.Life);

        IEnumerable<Wait> Open()
        {
            using var waiting = Level.Waiting.Take("Chocolates");
            for (var looks = 0; looks < Patience && Level.PowerUpPlaces.GetRandomPowerUpPosList().Count < Pieces;
                looks = Level.IsAtRest ? looks + 1 : 0)
                yield return Wait.Seconds(Interval);
            for (var delay = 0.0; choclatePieces > 0;)
            {
                choclatePieces--;
                if (Level.FindLandingSquare() is { } target) SpawnChocolateBags(target);
                else Level.Goals.CreateTweenFrom(this, Kind.Goal, delay += Interval);
            }
            base.AnimateDestroy(hit, startFall);
        }
    }

    /// <summary>Only the chocolates count for the goal, each when it goes.</summary>
    protected override void Release(Hit hit)
    {
    }

    private void SpawnChocolateBags(MyBoardItemSquareModel target) =>
        Level.Throw(this, target, "PurpleChocolateBlock.Piece", TweenSpeed, SettleTime,
            () => Level.Obstacles.CreateObstacleItemModel(target, ObstacleItemType.PurpleChocolate1));
}
