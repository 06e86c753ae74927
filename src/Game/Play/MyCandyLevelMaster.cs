using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.Obstacles;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Play;

/// <summary>
/// One play of a level, put together from all rooms of the game. It needs no window, and any number of them run side by side.
/// </summary>
public sealed class MyCandyLevelMaster : IDisposable
{
    /// <summary>What is played. A play changes nothing in it.</summary>
    public CandyLevelData Data { get; }

    public Level Level { get; }

    public Match3MyTargetItemManager Goals { get; }

    public Match3LimitsDataManager Moves { get; }

    public MyMatch3BoosterManager Boosters { get; }

    /// <param name="seed">The same level, seed and moves give the same board, on every machine.</param>
    /// <param name="isEasy">One colour that no goal needs falls less often.</param>
    /// <param name="stock">The player's boosters; else there are as many as anybody likes.</param>
    /// <param name="selection">Those that were chosen for this play.</param>
    public MyCandyLevelMaster(
        CandyLevelData data, ulong seed, Clock clock, ClipLibrary clips, Log log, bool isEasy = false,
        IBoosterStock? stock = null, Match3BoosterItemSelection? selection = null)
    {
        Data = data;
        Level = CandyLevelModelFactory.CreateCandyModel(data, seed, isEasy, clock, clips, log);
        Level.Goals = Goals = new(Level);
        Level.Moves = Moves = new(Level, Goals, data.totalMoves);
        foreach (var goal in data.targetItems) Goals.CreateTargetItemModel(goal.type, goal.targetItemAmount);

        // What acts on the board comes before what lies on it: a line for each room.
        var powerUps = new MyPowerBoostHandler(Level);
        Level.PowerUps = powerUps;
        Boosters = new(Level, powerUps, stock ?? new EndlessBoosters(), selection) { GetBoosterActivationMoveNumber = data.activeBoostersAt };
        Moves.FirstMoveMade += Boosters.UseBoosters;
        ObstacleRules.AddTo(Level);

        CandyLevelModelFactory.CreateDrops(Level, data);
        CandyLevelModelFactory.CreateObstaclesModel(Level, data);

        // What covers several squares comes last: a line for each kind of record.

        CandyLevelModelFactory.EnsureGoodStart(Level, data);
    }

    public void Dispose() => Level.Dispose();
}
