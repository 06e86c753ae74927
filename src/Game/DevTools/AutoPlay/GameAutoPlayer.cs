using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools;

/// <summary>Keeps the game running while its window is minimised or has lost the focus. Despite its name, it plays nothing.</summary>
public sealed partial class GameAutoPlayer(GameApp app)
{
    private const double DialogTextWait = 2;

    /// <summary>Whether a run ends by itself: after six seconds, or after four if the player has no stars.</summary>
    public bool RunWithMatch3 { get; set; }

    /// <summary>
    /// The look that <see cref="GetItemIndex"/> chooses for a task of a room, counted from 1. With 0, it chooses one of the first two at
    /// random.
    /// </summary>
    public int ItemIndex { get; set; }

    private Routine? _routine;

    public static Wait WaitUntilOrTimeout(Clock clock, Func<bool> condition, double seconds)
    {
        var end = clock.Now + seconds;
        return Wait.Until(() => condition() || clock.Now > end);
    }

    public void Run()
    {
        _routine?.Stop();
        app.Ui.Stage.RunsUnwatched = true;
        _routine = app.Game.Clocks.Game.Run(Work(), app.Life);
    }

    public void Stop()
    {
        _routine?.Stop();
        RunWithMatch3 = false;
        app.Ui.Stage.RunsUnwatched = false;
        RobotHelpers.SetSpeed(app, 1);
    }

    // Despite its name, it only waits.
    private static Wait PopupCheck() => Wait.Seconds(DialogTextWait);

    private IEnumerable<Wait> Work()
    {
        yield return Wait.Seconds(DialogTextWait);
        yield return PopupCheck();
        while (!RunWithMatch3 || app.Game.MyDB.GetIntData(DBKeys.BuildStorage) != 0)
        {
            yield return PopupCheck();
            if (RunWithMatch3) break;
            yield return PopupCheck();
        }
        app.Ui.Stage.RunsUnwatched = false;
    }
}
