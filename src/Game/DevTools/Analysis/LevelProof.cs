using Dornapel.Game.Board;
using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.Play;
using Dornapel.Game.Play.Lessons;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools.Analysis;

/// <summary>
/// Finds by playing what keeps a level from being won, which no count of what lies on the board can see: the robot that goes for the
/// goals plays it with fixed seeds and without a limit of moves, until it has won or nothing more comes of it.
/// </summary>
public sealed class LevelProof(ClipLibrary clips, Log log)
{
    private const int Plays = 5;

    /// <summary>A play is given up when so many moves have brought nothing,</summary>
    private const int MostIdleMoves = 300;

    /// <summary>or when the board has gone on for so long without one.</summary>
    private const double LongestRun = 60;

    private enum Ending
    {
        GoalsMet,
        NothingComes,
        NoSwapLeft,
        NeverRests,
        Error,
    }

    /// <param name="jobs">Plays side by side.</param>
    /// <param name="dropped">Nobody wants to know any more.</param>
    /// <returns>Faults before warnings.</returns>
    public IReadOnlyList<ProofFinding> Try(CandyLevelData level, int jobs = Plays, CancellationToken dropped = default)
    {
        // What the level does not even hold needs no play to be found.
        var goals = level.targetItems.Where((_, place) => EditorTargetValidationService.FindMissing(place, level) <= 0)
            .Select(goal => goal.type).ToHashSet();
        var plays = new Outcome[Plays];
        Parallel.For(0, Plays, new() { MaxDegreeOfParallelism = jobs, CancellationToken = dropped },
            run => plays[run] = Play(level, goals, (ulong)run + 1, dropped));
        return [.. Goals(plays).Concat(Ends(plays)).Concat(Lesson(level, plays)).OrderBy(found => found.IsWarning)];
    }

    private Outcome Play(CandyLevelData level, HashSet<Match3TargetItemEnum> goals, ulong seed, CancellationToken dropped)
    {
        var clock = new Clock();
        using var play = new MyCandyLevelMaster(level, seed, clock, clips, log, new() { Number = 0 });
        try
        {
            return new(Run(), [.. Open()], play.Lesson.LeftOut, "");
        }
        catch (Exception fault) when (fault is not OperationCanceledException)
        {
            return new(Ending.Error, [], [], $"The play with seed {seed} ends with: {fault}");
        }

        IEnumerable<Match3TargetItemBaseModel> Open() => play.Goals.GetUnfinishedTargets().Where(goal => goals.Contains(goal.Type));

        Ending Run()
        {
            play.InitMatch3LevelData();
            // A bonus level is over with its last move.
            if (!play.Goals.IsBonusLevel) play.Moves.SetMoveLimit(int.MaxValue);
            play.Lesson.StartTutorials();
            new Match3AIAutoPlayer(play, new Dice(~seed)).StartAutoPlay(AIAgentKind.Professional);
            var least = int.MaxValue;
            var idle = 0;
            while (!play.Level.IsOver && (play.Goals.IsBonusLevel || Open().Any()))
            {
                dropped.ThrowIfCancellationRequested();
                if (!LevelSimulator.RunToNextMove(play, clock, LongestRun)) return Ending.NeverRests;
                var left = Open().Sum(goal => goal.Left);
                (least, idle) = left < least ? (left, 0) : (least, idle + 1);
                if (idle >= MostIdleMoves) return Ending.NothingComes;
            }
            if (play.Level.State == BoardStateEnum.Fail) return Ending.NoSwapLeft;
            return LevelSimulator.Run(clock, until: () => play.Level.IsSettled, LongestRun) ? Ending.GoalsMet : Ending.NeverRests;
        }
    }

    private static IEnumerable<ProofFinding> Goals(Outcome[] plays)
    {
        foreach (var goal in plays.SelectMany(play => play.Open).GroupBy(goal => goal.Type))
        {
            // Where the board itself is at fault, that is said.
            if (!plays.Any(play => play.How == Ending.NothingComes && play.Open.Any(open => open.Type == goal.Key))) continue;
            var left = goal.Min(open => open.Left);
            var (stay, them) = left == 1 ? ("stays", "it") : ("stay", "them");
            yield return new(
                $"{goal.Key}: {left} {stay}{ShareOf(goal.Count())}, nobody gets at {them}.", "Open a way, or ask for less.", goal.Key,
                goal.Count() < Plays);
        }
    }

    private static IEnumerable<ProofFinding> Ends(Outcome[] plays)
    {
        var isWarning = plays.Any(play => play.How == Ending.GoalsMet);
        var goal = plays.SelectMany(play => play.Open).Select(open => open.Type).FirstOrDefault();
        if (plays.Count(play => play.How == Ending.NoSwapLeft) is > 0 and var stuck)
            yield return new($"No swap is left{ShareOf(stuck)}.", "Let more sweets fall in, or be swapped.", goal, isWarning);
        if (plays.Count(play => play.How == Ending.NeverRests) is > 0 and var restless)
            yield return new($"The board plays on by itself for a minute and more{ShareOf(restless)}.",
                "Let less fall in of what goes off or leaves by itself.", goal, isWarning);
        if (Array.Find(plays, play => play.How == Ending.Error) is { } broken) yield return new(broken.Error, "", goal, false);
    }

    private static IEnumerable<ProofFinding> Lesson(CandyLevelData level, Outcome[] plays)
    {
        var numbers = level.tutorialBaseData.Index()
            .SelectMany(step => TutorialViewFactory.Create(step.Item).Select(_ => step.Index + 1)).ToList();
        // The steps after it may have needed it.
        return plays.SelectMany(play => play.LeftOut.Take(1)).CountBy(place => numbers[place])
            .Select(step =>
            {
                var isOff = TutorialBaseData.Boosters.TryGetValue(level.tutorialBaseData[step.Key - 1].tutorialType, out var booster)
                    && level.disabledBoosterTypes.Contains(booster);
                var why = isOff ? $"{booster} is switched off in this level." : "its move does nothing there.";
                return new ProofFinding(
                    $"Nobody sees step {step.Key} of the lesson{ShareOf(step.Value)}: {why}",
                    isOff ? "Switch it on, or teach it in another level." : "Set the sweets that it needs.", default, IsWarning: true);
            });
    }

    private static string ShareOf(int plays) => plays == Plays ? "" : $" in {plays} of {Plays} plays";

    private sealed record Outcome(
        Ending How, IReadOnlyList<Match3TargetItemBaseModel> Open, IReadOnlyList<int> LeftOut, string Error);
}
