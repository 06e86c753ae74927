using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Clips;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.PowerUps;

/// <summary>Rockets. One clears a row or a column; two together, or a rocket with a bomb, clear several.</summary>
public sealed class RocketConsumer(Level level, MyPowerBoostHandler powerUps)
{
    private const string Picture = "RocketFlying";
    private const string CutterPicture = "CrossCutter";

    /// <summary>The rockets of a combination start at the marks with this name, which are numbered from 0.</summary>
    private const string StartRockets = "launch";

    private readonly MyBoardManager board = level.Board;

    /// <summary>The squares that a rocket clears: its own, then those ahead, then those behind.</summary>
    public List<MyBoardItemSquarePosition> GetRocketTriggerPositions(MyBoardItemSquarePosition origin, DropItemType type)
    {
        var isVertical = type == DropItemType.RocketVertical;
        var axis = isVertical ? Up : Right;
        var length = isVertical ? board.Height : board.Width;
        return [.. Enumerable.Range(0, length).Concat(Enumerable.Range(1, length).Select(step => -step))
            .Select(step => origin + axis * step)
            .Where(pos => board.ValidatePosition(pos) && board[pos].IsBase)];
    }

    /// <summary>A row and a column.</summary>
    public List<MyBoardItemSquarePosition> GetRocketRocketPositions(MyBoardItemSquarePosition centre) =>
        [.. GetRocketTriggerPositions(centre, DropItemType.RocketHorizontal)
            .Union(GetRocketTriggerPositions(centre, DropItemType.RocketVertical))];

    /// <summary>
    /// The nine squares by which the robots judge a bomb with a rocket. In play, the rockets clear three rows and three columns.
    /// </summary>
    public List<MyBoardItemSquarePosition> GetBombRocketPositions(MyBoardItemSquarePosition centre) =>
    [
        .. new[] { Self, Up, Up + Left, Up + Right, Left, Right, Down + Left, Down + Right, Down }
            .Select(side => centre + side).Where(pos => board.ValidatePosition(pos) && board[pos].IsBase),
    ];

    public void ConsumeRocketPowerUp(MyBoardItemSquarePosition origin, DropItemType type, bool fromCombo = false) =>
        ConsumeRocket(origin, type, fromCombo);

    /// <summary>Fires a rolling pin, the rocket of a booster.</summary>
    public void ConsumeRocketPowerUp_WithoutEffect(MyBoardItemSquarePosition origin, DropItemType type) =>
        ConsumeRocket(origin, type, fromCombo: false, isCrossBomb: true);

    public void ConsumeRocketRocket(MyBoardItemSquarePosition primary, MyBoardItemSquarePosition centre)
    {
        var rocketsLeft = 2;
        var merging = powerUps.PowerUpAnimationHelper.AnimateRocketRocket(primary, centre);
        LockSquaresDuring(merging, primary, centre)
            .At(PowerUpClip.StartWave, () => powerUps.ShockWave.ShakeAllClose(centre, primary))
            .At(StartRockets, () =>
            {
                level.BackCarpet?.TryCreateBackCarpet(centre, primary);
                LaunchFromCombo(centre, DropItemType.RocketHorizontal, RocketComplete);
                LaunchFromCombo(centre, DropItemType.RocketVertical, RocketComplete);
            });

        void RocketComplete()
        {
            rocketsLeft--;
            if (rocketsLeft == 0) TriggerGravityRocketRocketCombo(centre);
        }
    }

    public void ConsumeBombRocket(MyBoardItemSquarePosition primary, MyBoardItemSquarePosition centre)
    {
        var rocketsLeft = 6; // For three rows and three columns.
        var merging = powerUps.PowerUpAnimationHelper.AnimateComboBombRocket(primary, centre);
        LockSquaresDuring(merging, primary, centre)
            .At(PowerUpClip.StartWave, () => powerUps.ShockWave.ShakeAllClose(centre))
            .At(StartRockets, number: 0, () =>
            {
                foreach (var side in EightNeighbours) level.BackCarpet?.TryCreateBackCarpet(centre, centre + side);
                LaunchFromCombo(centre, DropItemType.RocketHorizontal, RocketComplete);
            })
            .At(StartRockets, number: 1, () =>
            {
                // These two squares take an extra hit, besides those of the rockets.
                foreach (var start in (MyBoardItemSquarePosition[])[centre + Up, centre + Down])
                {
                    var id = LaunchFromCombo(start, DropItemType.RocketHorizontal, RocketComplete);
                    if (board.ValidatePosition(start) && board[start].IsBase)
                        powerUps.TriggerByPowerBoost(id, start, DropItemType.RocketHorizontal, checkGravity: false);
                }
            })
            .At(StartRockets, number: 2, () => LaunchFromCombo(centre, DropItemType.RocketVertical, RocketComplete))
            .At(StartRockets, number: 3, () =>
            {
                foreach (var start in (MyBoardItemSquarePosition[])[centre + Left, centre + Right])
                    LaunchFromCombo(start, DropItemType.RocketVertical, RocketComplete);
            });

        void RocketComplete()
        {
            rocketsLeft--;
            if (rocketsLeft == 0) TriggerGravityBombRocketCombo(centre);
        }
    }

    private void TriggerGravityRocketRocketCombo(MyBoardItemSquarePosition centre) =>
        level.Gravity.FindSquareGravities(GetRocketRocketPositions(centre));

    private void TriggerGravityBombRocketCombo(MyBoardItemSquarePosition centre) => level.Gravity.FindSquareGravities(
    [
        .. LinesThrough([centre, centre + Up, centre + Down], DropItemType.RocketHorizontal)
            .Union(LinesThrough([centre, centre + Left, centre + Right], DropItemType.RocketVertical)),
    ]);

    private IEnumerable<MyBoardItemSquarePosition> LinesThrough(IEnumerable<MyBoardItemSquarePosition> starts, DropItemType type) =>
        starts.SelectMany(start => GetRocketTriggerPositions(start, type));

    private int LaunchFromCombo(MyBoardItemSquarePosition start, DropItemType type, Action triggerComplete) =>
        ConsumeRocket(start, type, fromCombo: true, triggerComplete);

    /// <summary>Launches a rocket, and returns the id of its hits.</summary>
    /// <param name="isCrossBomb">Whether it is a rolling pin, not a rocket.</param>
    private int ConsumeRocket(
        MyBoardItemSquarePosition origin, DropItemType type, bool fromCombo, Action? triggerComplete = null, bool isCrossBomb = false)
    {
        var rocket = new Rocket(level, powerUps, origin, type, isCrossBomb ? CutterPicture : Picture)
        {
            FromCombo = fromCombo,
            TriggerComplete = triggerComplete,
        };
        return rocket.Launch();
    }

    /// <summary>Locks the squares of two merging sweets until their clip ends.</summary>
    private Playing LockSquaresDuring(Playing merging, MyBoardItemSquarePosition primary, MyBoardItemSquarePosition centre)
    {
        var hold = board.LockSquares([primary, centre], "ConsumeRocket");
        return merging.AtEnd(hold.Dispose);
    }
}
