using System.Globalization;
using System.Text.Json.Nodes;
using Dornapel.Game.Board;
using Dornapel.Game.Play;
using static Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.DevTools;

/// <summary>
/// The two records of an unattended play: how each attempt ended, and what happened before each move. All numbers are stored as text.
/// </summary>
public sealed class LevelRecords
{
    private static readonly string[] AttemptNames =
        ["First", "Second", "Third", "Fourth", "Fifth", "Sixth", "Seventh", "Eightth", "Nineth", "Tenth"];

    private static readonly (string Field, DropItemType Type)[] Specials =
    [
        ("Propeller", Propeller), ("RocketHorizontal", RocketHorizontal), ("RocketVertical", RocketVertical), ("Bomb", Bomb),
        ("Rainbow", MultiColorBooster),
    ];

    public int ExtraChanceTakenCounter { get; private set; }

    private readonly MyCandyLevelMaster play;
    private readonly int number;
    private readonly (int Moves, string Goals)?[] attempts = new (int, string)?[AttemptNames.Length];
    private readonly List<JsonObject> MovesData = [];
    private readonly List<(DropItemType Type, double At)> dropItemTypes = [];
    private readonly List<(DropItemType Type, double At)> useBooster = [];

    public LevelRecords(MyCandyLevelMaster play, int number)
    {
        this.play = play;
        this.number = number;
        play.Level.Events.BoardItemDestroyed += type => dropItemTypes.Add((type, play.Level.Clock.Now));
        play.Level.Events.PowerUpUsed += use => useBooster.Add((use.Type, play.Level.Clock.Now));
    }

    /// <summary>Records what has happened since the previous move.</summary>
    public void MoveAttempt(bool isLast = false)
    {
        // This is called just after the first effects of a move, which belong to the next record.
        var until = isLast ? double.PositiveInfinity : play.Level.Clock.Now;
        var movesStep = MovesData.Count;
        // Despite its name, Moves_left is the number of earlier records.
        var move = new JsonObject { ["Moves_left"] = $"{movesStep}", ["Win"] = GetWinPercentage() };
        foreach (var (field, type) in Specials) move[field] = TakeCount(useBooster, type);
        for (var colour = BlueColor; colour <= RedColor; colour++) move[$"C{(int)colour}"] = TakeCount(dropItemTypes, colour);
        MovesData.Add(move);

        // Removes the counted sweets, so that the next record starts from zero.
        string? TakeCount(List<(DropItemType Type, double At)> sweets, DropItemType type)
        {
            var count = sweets.RemoveAll(sweet => sweet.Type == type && sweet.At < until);
            return count > 0 ? $"{count}" : null;
        }
    }

    /// <param name="movesLeft">The number of moves left before the extra ones were added.</param>
    public void TakenExtraChance(int movesLeft)
    {
        ExtraChanceTakenCounter++;
        SaveStatusData(movesLeft);
    }

    /// <summary>Creates the record of how each attempt ended.</summary>
    public JsonObject GameExtraChanceTakenCount(bool isCompleted)
    {
        SaveStatusData(play.Moves.GetRemainingMoves);
        var record = new JsonObject { ["LevelNo"] = $"{number}", ["TotalMoves"] = $"{play.Data.totalMoves}" };
        for (var i = 0; i < AttemptNames.Length; i++)
            record[$"{AttemptNames[i]}RemainingMoves"] = attempts[i] is { } attempt ? $"{attempt.Moves}" : null;
        for (var i = 0; i < AttemptNames.Length; i++) record[$"TargetRemaining{i + 1}Try"] = attempts[i]?.Goals;
        // Despite its name, this needs four extra chances.
        record["IsFailedEvenAfter3Chance"] = !isCompleted && ExtraChanceTakenCounter >= 4 ? "true" : "false";
        record["ExtraChanceCount"] = $"{ExtraChanceTakenCounter}";
        record["Result"] = $"{isCompleted}{ExtraChanceTakenCounter}";
        return record;
    }

    /// <summary>
    /// Creates the record of what happened before each move. Some of its fields hold something else than their names say.
    /// </summary>
    public JsonObject GameMovesDataCount(bool isCompleted)
    {
        var data = play.Data;
        var record = new JsonObject { ["LevelNo"] = $"{number}" };
        for (var i = 0; i < 4; i++)
        {
            var goal = data.targetItems.ElementAtOrDefault(i);
            record[$"goal_type_{i + 1}"] = goal?.type.ToString();
            record[$"goal_value_{i + 1}"] = goal?.targetItemAmount.ToString(CultureInfo.InvariantCulture);
        }
        record["lot_runs"] = "1";
        record["avg_moves_left"] = $"{play.Moves.GetRemainingMoves}";
        record["MovesData"] = new JsonArray([.. MovesData.Select(move => move.DeepClone())]);
        record["winrate"] = isCompleted ? "100%" : "0%";
        record["avg_num_reshuffles"] = $"{play.Level.Shuffle.ShuffleCount}";
        var obstacleValue = data.squaresItem.Sum(square => square.obstaclesItemData.Count);
        record["avg_num_Obstacle_moves"] = $"{obstacleValue}";
        record["board_height"] = $"{data.boardHeight}";
        record["board_width"] = $"{data.boardWidth}";
        record["avg_avg_num_possible_moves"] = $"{play.Moves.GetMadeMoves}";
        record["avg_num_regular_moves"] = $"{data.totalMoves}";
        return record;
    }

    // Each extra chance stores how the attempt before it ended. The end of the level then overwrites the latest of these entries.
    private void SaveStatusData(int movesLeft)
    {
        if (ExtraChanceTakenCounter > AttemptNames.Length) return;
        var goals = string.Join(',', play.Goals.Targets.Select(goal => $"({goal.Type}-{goal.Left})"));
        attempts[Math.Max(0, ExtraChanceTakenCounter - 1)] = (movesLeft, goals);
    }

    /// <summary>Returns the average progress of the goals, in per cent.</summary>
    private string GetWinPercentage() => play.Goals.Targets.Count == 0 ? ""
        : play.Goals.Targets.Average(goal => (float)goal.Current / goal.Amount * 100).ToString(CultureInfo.InvariantCulture);
}
