using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>
/// Counts wins in a row. The won panel shows a long streak, and lets the player share it. A player who wants to leave a level is told
/// which streak they would lose.
/// </summary>
public sealed class WinStreakFeature : IFeature
{
    public WinStreakController Streak { get; private set; } = null!;

    public void PlugInto(GameApp app)
    {
        Streak = new(app.Game.MyDB);
        app.Sockets.LevelListeners.Add(Streak);
        app.Sockets.WonInserts.Add(width => DecideView(app.Ui, width));
        app.Sockets.LevelStakes.Add(() => new("shop/StreakFlame", Streak.AtStake) { Standing = $"{Streak.AtStake}" });
        app.Sockets.TesterActions.Add(new("Win streak", "Share the screen", () => WinStreakBox.TakeAScreenShotAndShare(app.Ui)));
    }

    private WinStreakBox? DecideView(Ui ui, float width) => Streak.topActive ? new(ui, Streak.GetWinStreak) { Width = width } : null;
}
