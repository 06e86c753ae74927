using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Keeps the list of open panels, reports each change, and pauses the level while a panel asks for it.</summary>
internal sealed partial class OpenPopupDetailHandler(GameRoot game, Clock play)
{
    public IReadOnlyList<Popup> Open => open;

    public Signal<Popup> Opened { get; } = new(game.Log, nameof(Ui.PanelOpened));

    public Signal<Popup> Closed { get; } = new(game.Log, nameof(Ui.PanelClosed));

    // Each change makes a new list, because a loop over the panels may close them.
    private Popup[] open = [];
    private readonly Dictionary<Popup, int> identities = [];
    private int lastIdentity;
    private double? speedBeforePause;

    /// <summary>Adds a panel to the open ones.</summary>
    public void OnPopupOpen(Popup panel)
    {
        lastIdentity++;
        var identity = lastIdentity;
        identities[panel] = identity;
        open = [.. open, panel];
        // A panel can also be removed without being closed.
        panel.Life.AtEnd(() => OnPopupClose(panel));
        UpdatePause();
        game.Vexo_GameDelegates.Raise_OnPopupOpen(identity);
        Opened.Raise(panel);
    }

    /// <summary>Removes a panel from the open ones.</summary>
    public void OnPopupClose(Popup panel)
    {
        var wasOpen = identities.Remove(panel, out var identity);
        if (!wasOpen) return;
        open = [.. open.Where(other => other != panel)];
        UpdatePause();
        game.Vexo_GameDelegates.Raise_OnPopupClose(identity);
        Closed.Raise(panel);
    }

    private void UpdatePause()
    {
        if (open.Any(panel => panel.PausesPlay))
        {
            speedBeforePause ??= play.Speed;
            play.Speed = 0;
        }
        else
        {
            play.Speed = speedBeforePause ?? play.Speed;
            speedBeforePause = null;
        }
    }
}
