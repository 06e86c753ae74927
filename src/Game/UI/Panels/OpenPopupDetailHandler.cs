using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Keeps the list of open panels, tells of each that comes and goes, and stops the play while one of them asks for it.</summary>
internal sealed partial class OpenPopupDetailHandler(GameRoot game, Clock play)
{
    public IReadOnlyList<Popup> Open => open;

    public Signal<Popup> Opened { get; } = new(game.Log, nameof(Ui.PanelOpened));

    public Signal<Popup> Closed { get; } = new(game.Log, nameof(Ui.PanelClosed));

    // A new list at each change: whoever goes through the panels may close them on the way.
    private Popup[] open = [];
    private readonly Dictionary<Popup, int> identities = [];
    private int lastIdentity;
    private double? speedBefore;

    public void OnPopupOpen(Popup panel)
    {
        var identity = identities[panel] = ++lastIdentity;
        open = [.. open, panel];
        // Also one that is taken off the stage without being closed.
        panel.Life.AtEnd(() => OnPopupClose(panel));
        PauseOrGoOn();
        game.Vexo_GameDelegates.Raise_OnPopupOpen(identity);
        Opened.Raise(panel);
    }

    public void OnPopupClose(Popup panel)
    {
        if (!identities.Remove(panel, out var identity)) return;
        open = [.. open.Where(other => other != panel)];
        PauseOrGoOn();
        game.Vexo_GameDelegates.Raise_OnPopupClose(identity);
        Closed.Raise(panel);
    }

    private void PauseOrGoOn()
    {
        if (open.Any(panel => panel.PausesPlay))
        {
            speedBefore = speedBefore ?? play.Speed;
            play.Speed = 0;
        }
        else
        {
            play.Speed = speedBefore ?? play.Speed;
            speedBefore = null;
        }
    }
}
