using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Editor;

/// <summary>Lets robots find out on other threads whether levels can be won, while the designer works on.</summary>
public static class LevelTrial
{
    /// <param name="levels">The levels to try. They must not change any more, because other threads read them.</param>
    /// <param name="life">Its end cancels the trial.</param>
    /// <param name="tried">Called on the game's thread with the findings for each level.</param>
    public static void Start(
        LevelEditorManager editor, IReadOnlyList<CandyLevelData> levels, Life life,
        Action<CandyLevelData, IReadOnlyList<ProofFinding>> tried)
    {
        var dropped = new CancellationTokenSource();
        life.AtEnd(dropped.Cancel);
        var robots = new LevelProof(editor.Clips, Log.Silent);
        var mailbox = editor.App.Game.Clocks.Mailbox;
        // Half of the processors stay free for the screen and the designer's work.
        var sideBySide = new ParallelOptions
        {
            MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2),
            CancellationToken = dropped.Token,
        };
        var jobs = levels.Count > 1 ? 1 : sideBySide.MaxDegreeOfParallelism;
        mailbox.When(Task.Run(() => Parallel.ForEach(levels, sideBySide, level =>
        {
            var met = robots.Try(level, jobs, dropped.Token);
            mailbox.Post(() =>
            {
                if (!life.HasEnded) editor.Bench.Do(() => tried(level, met));
            });
        })), _ => { });
    }
}
