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
/// Plays a level to find what keeps it from being won, because counting what lies on the board doesn't show everything. A robot that
/// goes for the goals plays with fixed seeds and without a limit of moves, until it wins or makes no more progress.
/// </summary>
public sealed class LevelProof(ClipLibrary clips, Log log)
{
    private const int Plays = 5;

    /// <summary>The robot gives up after this many moves without progress.</summary>
    private const int MaxIdleMoves = 300;

    /// <summary>The robot gives up if the board doesn't come to rest within this many seconds.</summary>
    private const double MaxSecondsToRest = 60;

    private enum Ending
    {
        GoalsMet,
        NoProgress,
        NoSwapLeft,
        NeverSettles,
        Error,
    }

    /// <param name="jobs">The number of plays that run at the same time.</param>
    /// <returns>The findings, with the faults before the warnings.</returns>
    public IReadOnlyList<ProofFinding> Try(CandyLevelData level, int jobs = Plays, CancellationToken cancellation = default)
    {
        // The robot tries only the goals for which the level holds enough. The other goals are reported without playing.
        var goals = level.targetItems.Where((_, place) => EditorTargetValidationService.FindMissing(place, level) <= 0)
            .Select(goal => goal.type).ToHashSet();
        var plays = new Outcome[Plays];
        Parallel.For(0, Plays, new() { MaxDegreeOfParallelism = jobs, CancellationToken = cancellation },
            run => plays[run] = Play(level, goals, (ulong)run + 1, cancellation));
        return [.. Goals(plays).Concat(Ends(plays)).Concat(Lesson(level, plays)).OrderBy(found => found.IsWarning)];
    }

    private Outcome Play(CandyLevelData level, HashSet<Match3TargetItemEnum> goals, ulong seed, CancellationToken cancellation)
    {
        var clock = new Clock();
        using var play = new MyCandyLevelMaster(level, seed, clock, clips, log, new() { Number = 0 });
        try
        {
            return new(Run(), [.. Open()], play.Lesson.SkippedSteps, "");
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
            var min = int.MaxValue;
            var idle = 0;
            while (!play.Level.IsOver && (play.Goals.IsBonusLevel || Open().Any()))
            {
                cancellation.ThrowIfCancellationRequested();
                if (!LevelSimulator.RunToNextMove(play, clock, MaxSecondsToRest)) return Ending.NeverSettles;
                var left = Open().Sum(goal => goal.Left);
                idle = left < min ? 0 : idle + 1;
                min = Math.Min(min, left);
                if (idle >= MaxIdleMoves) return Ending.NoProgress;
            }
            if (play.Level.State == BoardStateEnum.Fail) return Ending.NoSwapLeft;
            return LevelSimulator.Run(clock, until: () => play.Level.IsSettled, MaxSecondsToRest) ? Ending.GoalsMet : Ending.NeverSettles;
        }
    }

    private static IEnumerable<ProofFinding> Goals(Outcome[] plays)
    {
        foreach (var goal in plays.SelectMany(play => play.Open).GroupBy(goal => goal.Type))
        {
            // If the board itself kept a goal open, Ends reports that instead.
            if (!plays.Any(play => play.How == Ending.NoProgress && play.Open.Any(open => open.Type == goal.Key))) continue;
            var left = goal.Min(open => open.Left);
            yield return new(
                $"{goal.Key}: {left} can't be reached{ShareOf(goal.Count())}.", "Open a way, or ask for less.", goal.Key,
                goal.Count() < Plays);
        }
    }

    private static IEnumerable<ProofFinding> Ends(Outcome[] plays)
    {
        var isWarning = plays.Any(play => play.How == Ending.GoalsMet);
        var goal = plays.SelectMany(play => play.Open).Select(open => open.Type).FirstOrDefault();
        if (plays.Count(play => play.How == Ending.NoSwapLeft) is > 0 and var stuck)
            yield return new($"No swap is left{ShareOf(stuck)}.", "Let more sweets fall in, or be swapped.", goal, isWarning);
        if (plays.Count(play => play.How == Ending.NeverSettles) is > 0 and var restless)
            yield return new($"The board keeps moving by itself for more than a minute{ShareOf(restless)}.",
                "Let less fall in of what goes off or leaves by itself.", goal, isWarning);
        if (Array.Find(plays, play => play.How == Ending.Error) is { } broken) yield return new(broken.Error, "", goal, false);
    }

    private static IEnumerable<ProofFinding> Lesson(CandyLevelData level, Outcome[] plays)
    {
        var numbers = level.tutorialBaseData.Index()
            .SelectMany(step => TutorialViewFactory.Create(step.Item).Select(_ => step.Index + 1)).ToList();
        // Only the first skipped step of each play is reported, because the later steps may have depended on it.
        return plays.SelectMany(play => play.SkippedSteps.Take(1)).CountBy(place => numbers[place])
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
        Ending How, IReadOnlyList<Match3TargetItemBaseModel> Open, IReadOnlyList<int> SkippedSteps, string Error);
}
