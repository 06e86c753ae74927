using Dornapel.Game.DevTools;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Game.PowerUps;

namespace Dornapel.Game.Editor;

/// <summary>Where the testers' tools lead from a test play: always into another one, so that the edit behind it stays.</summary>
public sealed class TrialRoad(LevelEditorManager editor) : ILevelRoad
{
    public event Action<LevelVisit>? Opened;

    public IAutoPlay? AutoPlay { get; set; }

    public bool IsMeasuring { get; set; }

    /// <summary>Null for a designer who is no tester.</summary>
    public TesterTools? Tools => field ??= MyCheatManager.CanCheat(editor.App.Game) ? new(editor.App, this) { HasPlayer = false } : null;

    public void Enter(Match3BoosterItemSelection boosters) =>
        Try(() => editor.App.Levels.LoadLevel(editor.App.Game.MyDB.CurrentLevel, boosters));

    public void Try(Func<MyCandyLevelMaster?> make) => Soon(play => play.OnReloadGameplayScene(make));

    public void Leave() => Soon(_ => TestPlay.Leave(editor));

    internal void Open(LevelVisit visit) => Opened?.Invoke(visit);

    // Whoever asks may be in the middle of the play that is to go.
    private void Soon(Action<TestPlay> change)
    {
        if (TestPlay.Of(editor) is { } play) editor.App.Game.Clocks.Real.After(0, () => change(play), play.Life);
    }
}
