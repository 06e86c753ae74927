using Dornapel.Game.App;
using Dornapel.Game.LevelScreens;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools;

/// <summary>What an unattended play needs beside its moves.</summary>
internal static class RobotHands
{
    private const double ReadingTime = 0.6;

    /// <summary>A play that a panel has paused stays so.</summary>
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

    /// <summary>Sends away the cards that stand between a level's goals and its first move.</summary>
    public static void CloseCards(GameApp app, LevelVisit visit) => app.Game.Clocks.Real.After(ReadingTime, () =>
    {
        foreach (var card in app.Ui.Panels.Where(panel => panel is CandyInfoPopup or LevelStartExtraMovePopup).ToList()) card.Close();
    }, visit.Life);
}
