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
        var cancellation = new CancellationTokenSource();
        life.AtEnd(cancellation.Cancel);
        var robots = new LevelProof(editor.Clips, Log.Silent);
        var mailbox = editor.App.Game.Clocks.Mailbox;

        // Half of the processors stay free for the screen and the designer's work.
        var options = new ParallelOptions
        {
            MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2),
            CancellationToken = cancellation.Token,
        };

        // A single level is tried by several robots at once. Several levels get one robot each.
        var robotsPerLevel = levels.Count > 1 ? 1 : options.MaxDegreeOfParallelism;
        var trial = Task.Run(() => Parallel.ForEach(levels, options, level =>
        {
            var findings = robots.Try(level, robotsPerLevel, cancellation.Token);
            mailbox.Post(() =>
            {
                if (!life.HasEnded) editor.Bench.Do(() => tried(level, findings));
            });
        }));

        // The empty callback only makes Mailbox.Settle wait for the robots.
        mailbox.When(trial, _ => { });
    }
}
