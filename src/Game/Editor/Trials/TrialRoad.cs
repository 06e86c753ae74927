using Dornapel.Game.DevTools;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Game.PowerUps;

namespace Dornapel.Game.Editor;

/// <summary>
/// Lets the testers' tools open other levels during a test play. When such a level ends, the designer is back in the editor.
/// </summary>
public sealed class TrialRoad(LevelEditorManager editor) : ILevelRoad
{
    public event Action<LevelVisit>? Opened;

    public IAutoPlay? AutoPlay { get; set; }

    public bool IsMeasuring { get; set; }

    /// <summary>The testers' tools for test plays. Null if the designer is not a tester.</summary>
    public TesterTools? Tools => field ??= MyCheatManager.CanCheat(editor.App.Game) ? new(editor.App, this) { HasPlayer = false } : null;

    public void Enter(Match3BoosterItemSelection boosters) =>
        StartTrial(() => editor.App.Levels.LoadLevel(editor.App.Game.MyDB.CurrentLevel, boosters));

    public void StartTrial(Func<MyCandyLevelMaster?> make) => RunNextFrame(play => play.OnReloadGameplayScene(make));

    public void Leave() => RunNextFrame(_ => TestPlay.Leave(editor));

    internal void Open(LevelVisit visit) => Opened?.Invoke(visit);

    // Waits for the next frame, because the caller may be part of the play that is replaced.
    private void RunNextFrame(Action<TestPlay> change)
    {
        if (TestPlay.Of(editor) is { } play) editor.App.Game.Clocks.Real.After(seconds: 0, () => change(play), play.Life);
    }
}
