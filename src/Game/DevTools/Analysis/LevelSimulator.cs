using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.Engine;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools.Analysis;

/// <summary>Plays a level many times with a robot, as fast as the device can.</summary>
public sealed class LevelSimulator(ClipLibrary clips, Log log)
{
    /// <summary>A play counts as stuck after this many seconds of game time without a move.</summary>
    private const double MaxSecondsWithoutMove = 120;

    /// <summary>More steps of the clock than this between two moves mean an endless loop.</summary>
    private const int MaxClockSteps = 1_000_000;

    /// <param name="jobs">The number of plays that run at the same time.</param>
    /// <param name="played">Called after each play, from several threads.</param>
    public IReadOnlyList<Match3LevelCheckRunReport> StartLevelTest(MatchLevelCheckSettings settings, int jobs, Action? played = null)
    {
        if (settings.MaximumMoves > 0) settings.Level.totalMoves = settings.MaximumMoves;
        var reports = new Match3LevelCheckRunReport[settings.AIautoPlayRepeatAmount];
        Parallel.For(0, reports.Length, new ParallelOptions { MaxDegreeOfParallelism = jobs }, run =>
        {
            reports[run] = PlayOnce(settings, settings.Seed + (ulong)run);
            played?.Invoke();
        });
        return reports;
    }

    public Match3LevelCheckRunReport PlayOnce(MatchLevelCheckSettings settings, ulong seed)
    {
        var clock = new Clock();
        using var play = new MyCandyLevelMaster(settings.Level, seed, clock, clips, log, new() { LevelNumber = settings.LevelNo });
        var createReport = Follow(play, seed);
        var robotDice = new Dice(~seed);
        var (result, note) = RunToEnd(play, clock, new(play, robotDice), settings.Agent);
        if (result == PlayResult.Stuck) note = $"it does not go on.\n{BoardSnapshot.Of(play, $"{settings.LevelNo}", seed)}";
        return createReport(result, note);
    }

    /// <summary>Starts counting what happens in a play. The returned function creates the report from the result and a note.</summary>
    public static Func<PlayResult, string?, Match3LevelCheckRunReport> Follow(MyCandyLevelMaster play, ulong seed)
    {
        var created = 0;
        var used = new List<PowerUpUse>();
        play.Level.Events.PowerUpCreated += _ => created++;
        play.Level.Events.PowerUpUsed += use =>
        {
            if (!use.IsCreatedByCombo) used.Add(use);
        };
        return (result, note) => new(
            seed, result, play.Level.Board.IsMultipleBoard, play.Moves.GetMadeMoves, play.Moves.GetRemainingMoves,
            play.Goals.Targets.Sum(goal => goal.Left),
            [.. play.Goals.Targets.Select(goal => (double)goal.Current / goal.Amount)],
            created, [.. used], play.Level.Board.Fingerprint(), note);
    }

    private static (PlayResult, string?) RunToEnd(MyCandyLevelMaster play, Clock clock, Match3AIAutoPlayer robot, AIAgentKind agent)
    {
        try
        {
            play.InitMatch3LevelData();
            play.Lesson.StartTutorials();
            robot.StartAutoPlay(agent);
            while (!play.Level.IsOver)
            {
                var hasMoved = RunToNextMove(play, clock);
                if (!hasMoved) return (PlayResult.Stuck, null);
            }
            robot.TernminateAIAutoPlayModule();
            if (play.State.Step == PlayStep.Stuck) return (PlayResult.Stuck, null);
            var result = play.Level.State == BoardStateEnum.Complete ? PlayResult.Won : PlayResult.Lost;
            var hasSettled = Run(clock, until: () => play.Level.IsSettled);
            return hasSettled ? (result, null) : (PlayResult.Stuck, null);
        }
        catch (Exception fault)
        {
            return (PlayResult.Broken, fault.ToString());
        }
    }

    /// <returns>False if the time-out comes before the next move and before the end of the level.</returns>
    internal static bool RunToNextMove(MyCandyLevelMaster play, Clock clock, double maxSeconds = MaxSecondsWithoutMove)
    {
        var made = play.Moves.GetMadeMoves;
        return Run(clock, until: () => play.Moves.GetMadeMoves > made || play.Level.IsOver, maxSeconds);
    }

    internal static bool Run(Clock clock, Func<bool> until, double maxSeconds = MaxSecondsWithoutMove)
    {
        var end = clock.Now + maxSeconds;
        for (var i = 0; i < MaxClockSteps; i++)
        {
            if (until()) return true;
            if (!clock.RunNext(end)) return false;
        }
        return false;
    }
}
