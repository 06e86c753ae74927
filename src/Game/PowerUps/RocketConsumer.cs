using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Clips;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.PowerUps;

/// <summary>Rockets clear a row or a column; two together, or one with a bomb, several of them.</summary>
public sealed class RocketConsumer(Level level, MyPowerBoostHandler powerUps)
{
    private const string Picture = "RocketFlying";
    private const string CutterPicture = "CrossCutter";

    private const string Launch = "launch";

    private readonly MyBoardManager board = level.Board;

    /// <summary>The squares that a rocket clears: its own, then those ahead of it, then those behind.</summary>
    public List<MyBoardItemSquarePosition> GetRocketTriggerPositions(MyBoardItemSquarePosition origin, DropItemType type)
    {
        var (axis, length) = type == DropItemType.RocketVertical ? (Up, board.Height) : (Right, board.Width);
        return [.. Enumerable.Range(0, length).Concat(Enumerable.Range(1, length).Select(step => -step))
            .Select(step => origin + axis * step)
            .Where(pos => board.ValidatePosition(pos) && board[pos].IsBase)];
    }

    /// <summary>A row and a column.</summary>
    public List<MyBoardItemSquarePosition> GetRocketRocketPositions(MyBoardItemSquarePosition centre) =>
        [.. GetRocketTriggerPositions(centre, DropItemType.RocketHorizontal).Union(GetRocketTriggerPositions(centre, DropItemType.RocketVertical))];

    /// <summary>The nine squares from which the rockets of a bomb and a rocket start.</summary>
    public List<MyBoardItemSquarePosition> GetBombRocketPositions(MyBoardItemSquarePosition centre) =>
    [
        .. new[] { Self, Up, Up + Left, Up + Right, Left, Right, Down + Left, Down + Right, Down }
            .Select(side => centre + side).Where(pos => board.ValidatePosition(pos) && board[pos].IsBase),
    ];

    /// <summary>Three rows and three columns.</summary>
    private List<MyBoardItemSquarePosition> GetBombRocketLines(MyBoardItemSquarePosition centre) =>
    [
        .. LinesThrough([centre, centre + Up, centre + Down], DropItemType.RocketHorizontal)
            .Union(LinesThrough([centre, centre + Left, centre + Right], DropItemType.RocketVertical)),
    ];

    public void ConsumeRocketPowerUp(MyBoardItemSquarePosition origin, DropItemType type, bool fromCombo = false) =>
        new Rocket(level, powerUps, origin, type, Picture) { IsFromCombo = fromCombo }.Launch();

    /// <summary>The two rockets of the booster.</summary>
    public void ConsumeCrossCutter(MyBoardItemSquarePosition origin)
    {
        new Rocket(level, powerUps, origin, DropItemType.RocketVertical, CutterPicture).Launch();
        new Rocket(level, powerUps, origin, DropItemType.RocketHorizontal, CutterPicture).Launch();
    }

    public void ConsumeRocketRocket(MyBoardItemSquarePosition primary, MyBoardItemSquarePosition centre)
    {
        var left = 2;
        Combine("RocketRocket", primary, centre).At(Launch, () =>
        {
            if (level.BackCarpet?.CanSpreadBackCarpet(centre) == true) level.BackCarpet.CreateBackCarpetAt(primary);
            LaunchFromCombo(centre, DropItemType.RocketHorizontal, Complete);
            LaunchFromCombo(centre, DropItemType.RocketVertical, Complete);
        });

        void Complete()
        {
            if (--left > 0) return;
            level.Gravity.FindSquareGravities(GetRocketRocketPositions(centre));
        }
    }

    public void ConsumeBombRocket(MyBoardItemSquarePosition primary, MyBoardItemSquarePosition centre)
    {
        var left = 6;
        Combine("BombRocket", primary, centre)
            .At(Launch, 0, () =>
            {
                if (level.BackCarpet?.CanSpreadBackCarpet(centre) == true)
                    foreach (var side in EightNeighbours) level.BackCarpet.CreateBackCarpetAt(centre + side);
                LaunchFromCombo(centre, DropItemType.RocketHorizontal, Complete);
            })
            .At(Launch, 1, () =>
            {
                foreach (var start in (MyBoardItemSquarePosition[])[centre + Up, centre + Down])
                    LaunchFromCombo(start, DropItemType.RocketHorizontal, Complete);
            })
            .At(Launch, 2, () => LaunchFromCombo(centre, DropItemType.RocketVertical, Complete))
            .At(Launch, 3, () =>
            {
                foreach (var start in (MyBoardItemSquarePosition[])[centre + Left, centre + Right])
                    LaunchFromCombo(start, DropItemType.RocketVertical, Complete);
            });

        void Complete()
        {
            if (--left > 0) return;
            level.Gravity.FindSquareGravities(GetBombRocketLines(centre));
        }
    }

    private IEnumerable<MyBoardItemSquarePosition> LinesThrough(IEnumerable<MyBoardItemSquarePosition> starts, DropItemType type) =>
        starts.SelectMany(start => GetRocketTriggerPositions(start, type));

    private void LaunchFromCombo(MyBoardItemSquarePosition start, DropItemType type, Action atEnd) =>
        new Rocket(level, powerUps, start, type, Picture) { IsFromCombo = true, AtEnd = atEnd }.Launch();

    /// <summary>Two become one. Nothing falls into their squares before the first rocket has started.</summary>
    private Playing Combine(string picture, MyBoardItemSquarePosition primary, MyBoardItemSquarePosition centre)
    {
        var hold = board.LockSquares([primary, centre], picture);
        var effect = new Effect(level.GetNewId(), picture, (centre.SquareCol, centre.SquareRow));
        return level.Perform(effect, PowerUpClip.Explode, (primary - centre).Angle)
            .At(PowerUpClip.Wave, () => powerUps.ShockWave.ShakeAllClose(centre))
            .AtEnd(hold.Dispose);
    }
}
