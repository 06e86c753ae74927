using Dornapel.Game.DevTools.Analysis;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Editor;

/// <summary>Many plays of one level on other threads. They don't touch the save, and end with <paramref name="life"/>.</summary>
public sealed class RobotRun(MatchLevelCheckSettings settings, Life life)
{
    public MatchLevelCheckSettings Settings => settings;

    /// <summary>The finished plays, ordered by seed.</summary>
    public IReadOnlyList<Match3LevelCheckRunReport> Plays { get; private set; } = [];

    public bool IsOver { get; private set; }

    public LevelSummary Summary => LevelSummary.Of(settings, Plays);

    private readonly System.Collections.Concurrent.ConcurrentQueue<Match3LevelCheckRunReport> finishedPlays = [];
    private volatile bool isStopped;

    /// <summary>1 while a call of ShowProgress waits in the mailbox, otherwise 0.</summary>
    private int hasNews;

    /// <param name="changed">Called on the game's thread after each change, and a last time when the run is over.</param>
    public void Start(ClipLibrary clips, Mailbox mailbox, Action changed)
    {
        life.AtEnd(Stop);
        var robot = new LevelSimulator(clips, Log.Silent);
        var options = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount - 2) };
        var playing = Task.Run(() => Parallel.For(0, settings.AIautoPlayRepeatAmount, options, (index, loop) =>
        {
            // This play still runs, but no further one starts.
            if (isStopped) loop.Stop();
            finishedPlays.Enqueue(robot.PlayOnce(settings, settings.Seed + (ulong)index));
            if (Interlocked.Exchange(ref hasNews, 1) == 0) mailbox.Post(ShowProgress);
        }));
        mailbox.When(playing, _ =>
        {
            IsOver = true;
            ShowProgress();
        });

        void ShowProgress()
        {
            hasNews = 0;
            Plays = [.. finishedPlays.OrderBy(play => play.Seed)];
            if (!life.HasEnded) changed();
        }
    }

    public void Stop() => isStopped = true;
}
