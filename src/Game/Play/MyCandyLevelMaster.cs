using Dornapel.Game.Blocks;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.Obstacles;
using Dornapel.Game.Play.Lessons;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Play;

/// <summary>One play of a level, with all its rules. It needs no window, and any number of plays can run side by side.</summary>
public sealed class MyCandyLevelMaster : IDisposable
{
    /// <summary>The data of the level. A play doesn't change it.</summary>
    public CandyLevelData Data { get; }

    public Level Level { get; }

    public Match3MyTargetItemManager Goals { get; }

    public Match3LimitsDataManager Moves { get; }

    /// <summary>The areas of a board that is played one area after another.</summary>
    public BoardAreas Areas { get; }

    public MyPowerBoostHandler PowerUps { get; }

    public MyMatch3BoosterManager Boosters { get; }

    public CandyLevelOutOfMovesOfferMaster Offers { get; }

    public Match3TutorialController Lesson { get; }

    /// <summary>Whether the level switches off a booster that can be taken into it. The winning streak then brings nothing.</summary>
    public bool IsAnyBoosterDisabled => Data.disabledBoosterTypes.Exists(Match3BoosterItemSelection.StartBoosters.Contains);

    public bool IsLevelEasy => Level.Difficulty.isEasyMode;

    public bool IsLevelHard => Level.Difficulty.isHardMode;

    public Match3LogManager Log { get; }

    /// <summary>The progress of the play, and what it has paid.</summary>
    public Match3GameplayStateManager State { get; }

    /// <param name="seed">The same level, seed and moves give the same board on every device.</param>
    public MyCandyLevelMaster(CandyLevelData data, ulong seed, Clock clock, ClipLibrary clips, Log log, PlayTerms? terms = null)
    {
        terms ??= new();
        Data = data;
        Level = CandyLevelModelFactory.CreateCandyModel(data, seed, terms.Difficulty, clock, clips, log);
        Goals = new(Level);
        Level.Goals = Goals;
        Moves = new(Level, Goals, data.totalMoves);
        Level.Moves = Moves;
        foreach (var goal in data.targetItems) Goals.CreateTargetItemModel(goal.type, goal.targetItemAmount);
        Areas = new(Level) { IsDone = () => Goals.AreCurrentBoardAreaTargetsItemComplete };
        Goals.AreaDone += Areas.NextBoardArea;

        // PowerUps must exist before the content of the board is created.
        PowerUps = new(Level, terms.Settings);
        Level.PowerUps = PowerUps;
        Boosters = new(Level, PowerUps, terms.Stock, terms.Boosters.Without(data.disabledBoosterTypes))
        {
            GetBoosterActivationMoveNumber = data.activeBoostersAt,
            StreakStep = IsAnyBoosterDisabled ? 0 : terms.StreakStep,
        };
        Boosters.InLevel.Disabled = data.disabledBoosterTypes;
        Level.Hints.SearchHammerHint = new LastMoveHint(Level, Goals, Boosters.InLevel).SearchHammerHint;
        Level.Hints.Cleared += () => Boosters.InLevel.Hint([]);

        PrepareToLevelStructure(data);
        Log = new(Level);
        Log.PrepareInitialTargetAmountList(Goals);
        Lesson = new(Level, Boosters.InLevel, data, terms.LevelNumber, terms.Tutorials);
        State = new(this, terms);
        Offers = new(this, terms);
    }

    /// <summary>Starts the play, and fills the squares that the level leaves empty.</summary>
    public void InitMatch3LevelData()
    {
        Level.Start();
        Level.Gravity.FindSquareGravities([.. Level.Board.GetAllSquares.Where(square => square.IsEmpty).Select(square => square.Pos)]);
    }

    public void Dispose()
    {
        if (Level.Life.HasEnded) return;
        State.Close();
        Level.Dispose();
    }

    /// <summary>Puts everything on the board that is there at the start.</summary>
    private void PrepareToLevelStructure(CandyLevelData data)
    {
        ObstacleRules.AddTo(Level);
        var hiddenPieces = new MyChocoKulfiManager(Level, PowerUps);
        Goals.StayInAreaWhile(isSomethingLeft: () => Level.BackCarpet!.IsAreaUnfinished);
        Areas.Leaving += Level.BreakableRopes!.TriggerAllBreakableRopes;
        CandyLevelModelFactory.CreateDrops(Level, data);
        CandyLevelModelFactory.CreateObstaclesModel(Level, data);
        TransporterObstacleManager.AddTo(Level, data.transporterObstaclePortals);
        hiddenPieces.InitLevel(data, Goals);
        SquareGroupBlockModelFactory.AddTo(Level, data, Goals, hiddenPieces);
        CandyLevelModelFactory.EnsureGoodStart(Level, data);
    }
}
