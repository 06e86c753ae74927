using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.Engine;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools.Analysis;

/// <summary>Has robots play a level many times, as fast as the machine can.</summary>
public sealed class LevelSimulator(ClipLibrary clips, Log log)
{
    /// <summary>Game time without a move after which a play counts as stuck.</summary>
    private const double Patience = 120;

    /// <summary>So much never happens between two moves, unless something goes round in circles.</summary>
    private const int MostMoments = 1_000_000;

    /// <param name="jobs">Plays side by side.</param>
    /// <param name="played">Hears of each play as it ends, from several threads.</param>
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
        using var play = new MyCandyLevelMaster(settings.Level, seed, clock, clips, log, new() { Number = settings.LevelNo });
        var report = Follow(play, seed);
        var (result, note) = RunToEnd(play, clock, new(play, new Dice(~seed)), settings.Agent);
        if (result == PlayResult.Stuck) note = $"it does not go on.\n{BoardSheet.Of(play, $"{settings.LevelNo}", seed)}";
        return report(result, note);
    }

    /// <summary>Counts along from now on. What it answers makes the report, given the result and a note.</summary>
    public static Func<PlayResult, string?, Match3LevelCheckRunReport> Follow(MyCandyLevelMaster play, ulong seed)
    {
        var made = 0;
        var used = new List<PowerUpUse>();
        play.Level.Events.PowerUpCreated += _ => made++;
        play.Level.Events.PowerUpUsed += use =>
        {
            if (!use.IsCreatedByCombo) used.Add(use);
        };
        return (result, note) => new(
            seed, result, play.Level.Board.IsMultipleBoard, play.Moves.GetMadeMoves, play.Moves.GetRemainingMoves,
            play.Goals.Targets.Sum(goal => goal.Left),
            [.. play.Goals.Targets.Select(goal => (double)goal.Current / goal.Amount)],
            made, [.. used], play.Level.Board.Fingerprint(), note);
    }

    private static (PlayResult, string?) RunToEnd(MyCandyLevelMaster play, Clock clock, Match3AIAutoPlayer robot, AIAgentKind agent)
    {
        try
        {
            play.InitMatch3LevelData();
            play.Lesson.StartTutorials();
            robot.StartAutoPlay(agent);
            while (!play.Level.IsOver)
                if (!RunToNextMove(play, clock)) return (PlayResult.Stuck, null);
            robot.TernminateAIAutoPlayModule();
            var result = play.Level.State == BoardStateEnum.Complete ? PlayResult.Won : PlayResult.Lost;
            return Run(clock, until: () => play.Level.IsSettled) ? (result, null) : (PlayResult.Stuck, null);
        }
        catch (Exception fault)
        {
            return (PlayResult.Broken, fault.ToString());
        }
    }

    /// <returns>False when none comes in time.</returns>
    internal static bool RunToNextMove(MyCandyLevelMaster play, Clock clock, double patience = Patience)
    {
        var made = play.Moves.GetMadeMoves;
        return Run(clock, until: () => play.Moves.GetMadeMoves > made || play.Level.IsOver, patience);
    }

    internal static bool Run(Clock clock, Func<bool> until, double patience = Patience)
    {
        var end = clock.Now + patience;
        for (var i = 0; i < MostMoments; i++)
        {
            if (until()) return true;
            if (!clock.RunNext(end)) return false;
        }
        return false;
    }
}
