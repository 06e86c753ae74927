using System.Text.Json;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.Blocks;

/// <summary>A small level with blocks in play, written in the form of a level file.</summary>
internal sealed class BlockBoard
{
    public static readonly ClipLibrary Clips =
        ClipLibrary.Load(new(TestBoard.Assets), Log.Silent);

    public MyCandyLevelMaster Play { get; }

    public Level Level => Play.Level;

    private readonly Clock clock = new();

    /// <param name="rows">The board, top row first, with a bar between two rows.</param>
    /// <param name="blocks">The letter and data of each block, as in a level file.</param>
    /// <param name="goals">The level's goals, such as "MilkBottle 3, RedColor 5".</param>
    public BlockBoard(string rows, string blocks, string goals = "RedColor 99", string legend = "", ulong seed = 1)
    {
        var wanted = goals.Split(", ").Select(goal => goal.Split(' ')).ToDictionary(goal => goal[0], goal => int.Parse(goal[1]));
        var text = $$"""
            { "moves": 99, "goals": {{JsonSerializer.Serialize(wanted)}}, "board": {{JsonSerializer.Serialize(rows.Split('|'))}},
              "blocks": { {{blocks}} }, "legend": { {{legend}} } }
            """;
        Play = new(LevelReader.Read("test", text), seed, clock, Clips, Log.Silent);
        Level.Start();
    }

    public SquareGroupBlockModel Block => Level.Blocks.All[0];

    public IEnumerable<SquareGroupBlockModel> Blocks => Level.Blocks.All;

    /// <summary>The number of items collected for a goal.</summary>
    public int this[Match3TargetItemEnum goal] => Play.Goals.Targets.Single(target => target.Type == goal).Current;

    public BlockBoard Swap(int column, int row, MyBoardItemSquarePosition direction)
    {
        Assert.True(Level.Controls.OnSwap(new(column, row), direction));
        return this;
    }

    public BlockBoard Hit(int column, int row, TriggeredSourceType source = TriggeredSourceType.PowerBoost, int id = Game.Engine.Hit.NoId,
        DropItemType colour = DropItemType.None)
    {
        // The hit may make the current hint impossible.
        Level.Hints.Reset();
        Level.Hits.TriggerEvent(new(new(column, row), source, id, colour));
        return this;
    }

    public BlockBoard UseMove()
    {
        Level.Moves.TriggerMove();
        return this;
    }

    public BlockBoard Wait(double seconds)
    {
        clock.Advance(seconds);
        return this;
    }

    public BlockBoard Rest()
    {
        // Runs what is already due, because it may unsettle the board.
        clock.Advance(0);
        for (var i = 0; !Level.IsSettled; i++)
        {
            var holds = Level.Running.Current.Concat(Level.Waiting.Current).Select(hold => hold.Owner);
            Assert.True(i < 2000, $"The board never rests: {string.Join(", ", holds)}");
            clock.Advance(0.05);
        }
        Assert.All(Level.Board.GetAllSquares,
            square => Assert.False(square.IsLocked, $"{square} is still locked by {Level.Board.GetFirstLockKey(square.Pos)}"));
        return this;
    }

    public int Count(ObstacleItemType type) => Level.Board.GetAllSquares.Count(square => square.PriorObstacle?.Type == type);
}
