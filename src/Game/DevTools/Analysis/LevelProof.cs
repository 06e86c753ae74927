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
        // The robot tries only the goals for which the level holds enough. Other checks report the remaining goals.
        var goals = level.targetItems.Where((_, place) => EditorTargetValidationService.FindMissing(place, level) <= 0)
            .Select(goal => goal.type).ToHashSet();
        var plays = new Outcome[Plays];
        Parallel.For(0, Plays, new() { MaxDegreeOfParallelism = jobs, CancellationToken = cancellation },
            run => plays[run] = Play(level, goals, (ulong)run + 1, cancellation));
        return
        [
            .. FindUnreachableGoals(plays).Concat(FindBadEndings(plays)).Concat(FindSkippedSteps(level, plays))
                .OrderBy(found => found.IsWarning),
        ];
    }

    private Outcome Play(CandyLevelData level, HashSet<Match3TargetItemEnum> goals, ulong seed, CancellationToken cancellation)
    {
        var clock = new Clock();
        // Number 0 marks a play outside of the game's own levels.
        using var play = new MyCandyLevelMaster(level, seed, clock, clips, log, new() { LevelNumber = 0 });
        try
        {
            var ending = PlayToEnd();
            return new(ending, [.. OpenGoals()], play.Lesson.SkippedSteps, Error: "");
        }
        catch (Exception fault) when (fault is not OperationCanceledException)
        {
            return new(Ending.Error, [], [], $"The play with seed {seed} ends with: {fault}");
        }

        IEnumerable<Match3TargetItemBaseModel> OpenGoals() => play.Goals.GetUnfinishedTargets().Where(goal => goals.Contains(goal.Type));

        Ending PlayToEnd()
        {
            play.InitMatch3LevelData();
            // A bonus level ends only when its moves are used up, so it keeps its limit.
            if (!play.Goals.IsBonusLevel) play.Moves.SetMoveLimit(int.MaxValue);
            play.Lesson.StartTutorials();
            var robotDice = new Dice(~seed);
            new Match3AIAutoPlayer(play, robotDice).StartAutoPlay(AIAgentKind.Professional);
            var fewestLeft = int.MaxValue;
            var idleMoves = 0;
            while (!play.Level.IsOver && (play.Goals.IsBonusLevel || OpenGoals().Any()))
            {
                cancellation.ThrowIfCancellationRequested();
                var hasMoved = LevelSimulator.RunToNextMove(play, clock, MaxSecondsToRest);
                if (!hasMoved) return Ending.NeverSettles;
                var left = OpenGoals().Sum(goal => goal.Left);
                idleMoves = left < fewestLeft ? 0 : idleMoves + 1;
                fewestLeft = Math.Min(fewestLeft, left);
                if (idleMoves >= MaxIdleMoves) return Ending.NoProgress;
            }
            // Only a board without a possible swap can fail a play here.
            if (play.Level.State == BoardStateEnum.Fail) return Ending.NoSwapLeft;
            var hasSettled = LevelSimulator.Run(clock, until: () => play.Level.IsSettled, MaxSecondsToRest);
            return hasSettled ? Ending.GoalsMet : Ending.NeverSettles;
        }
    }

    private static IEnumerable<ProofFinding> FindUnreachableGoals(Outcome[] plays)
    {
        foreach (var openGoals in plays.SelectMany(play => play.OpenGoals).GroupBy(goal => goal.Type))
        {
            var type = openGoals.Key;
            // FindBadEndings reports the plays that ended for another reason than a lack of progress.
            if (!plays.Any(play => play.Ending == Ending.NoProgress && play.OpenGoals.Any(goal => goal.Type == type))) continue;
            var left = openGoals.Min(goal => goal.Left);
            var count = openGoals.Count();
            yield return new(
                $"{type}: {left} can't be reached{ShareOf(count)}.", "Open a way, or ask for less.", type, IsWarning: count < Plays);
        }
    }

    private static IEnumerable<ProofFinding> FindBadEndings(Outcome[] plays)
    {
        var isWarning = plays.Any(play => play.Ending == Ending.GoalsMet);
        var goal = plays.SelectMany(play => play.OpenGoals).Select(open => open.Type).FirstOrDefault();

        var stuck = plays.Count(play => play.Ending == Ending.NoSwapLeft);
        if (stuck > 0) yield return new($"No swap is left{ShareOf(stuck)}.", "Let more sweets fall in, or be swapped.", goal, isWarning);

        var restless = plays.Count(play => play.Ending == Ending.NeverSettles);
        if (restless > 0)
            yield return new($"The board keeps moving by itself for more than a minute{ShareOf(restless)}.",
                "Let fewer things fall in that go off or leave by themselves.", goal, isWarning);

        var broken = Array.Find(plays, play => play.Ending == Ending.Error);
        if (broken is not null) yield return new(broken.Error, "", goal, IsWarning: false);
    }

    private static IEnumerable<ProofFinding> FindSkippedSteps(CandyLevelData level, Outcome[] plays)
    {
        // A step of the level file can make several steps on the screen. This list has the file's number for each of them.
        var numbers = level.tutorialBaseData.Index()
            .SelectMany(step => TutorialViewFactory.Create(step.Item).Select(_ => step.Index + 1)).ToList();
        // Only the first skipped step of each play is reported, because the later steps may have depended on it.
        foreach (var (number, count) in plays.SelectMany(play => play.SkippedSteps.Take(1)).CountBy(place => numbers[place]))
        {
            var isOff = TutorialBaseData.Boosters.TryGetValue(level.tutorialBaseData[number - 1].tutorialType, out var booster)
                && level.disabledBoosterTypes.Contains(booster);
            var reason = isOff ? $"{booster} is switched off in this level." : "its move does nothing there.";
            var remedy = isOff ? "Switch it on, or teach it in another level." : "Set the sweets that it needs.";
            yield return new($"Nobody sees step {number} of the lesson{ShareOf(count)}: {reason}", remedy, Goal: default, IsWarning: true);
        }
    }

    private static string ShareOf(int plays) => plays == Plays ? "" : $" in {plays} of {Plays} plays";

    private sealed record Outcome(
        Ending Ending, IReadOnlyList<Match3TargetItemBaseModel> OpenGoals, IReadOnlyList<int> SkippedSteps, string Error);
}
