using Dornapel.Game.App;
using Dornapel.Game.LevelScreens;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools;

/// <summary>Helpers for unattended plays.</summary>
internal static class RobotHelpers
{
    private const double ReadingTime = 0.6;

    /// <summary>Sets the speed of the game. If a panel has paused it, the new speed applies when the game continues.</summary>
    public static void SetSpeed(GameApp app, double speed)
    {
        var clocks = app.Game.Clocks;
        if (clocks.Game.Speed > 0) clocks.Game.Speed = speed;
        else clocks.Real.Run(Later(), app.Life);

        IEnumerable<Wait> Later()
        {
            yield return Wait.Until(() => clocks.Game.Speed > 0);
            clocks.Game.Speed = speed;
        }
    }

    /// <summary>Closes the cards that are shown between a level's goals and its first move.</summary>
    public static void CloseCards(GameApp app, LevelVisit visit) => app.Game.Clocks.Real.After(ReadingTime, () =>
    {
        foreach (var card in app.Ui.Panels.Where(panel => panel is CandyInfoPopup or LevelStartExtraMovePopup).ToList()) card.Close();
    }, visit.Life);
}
