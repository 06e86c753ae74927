using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The wheel of prizes, beside the room and on the events page.</summary>
public sealed class SpinWheelFeature : IFeature
{
    /// <summary>Null if the file with the figures is broken.</summary>
    public Vexo_SpinWheelManager? Manager { get; private set; }

    /// <summary>Null if the file with the figures is broken.</summary>
    public JackpotWinners? Winners { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (app.Find<EventsFeature>()?.Events is not { } events || app.Game.Figures.Read<Vexo_SpinWheelDataSO>() is not { } data) return;
        var manager = new Vexo_SpinWheelManager(events, data);
        Manager = manager;
        var winners = new JackpotWinners(manager, faces: new(app));
        Winners = winners;

        var shown = events.Show(manager, new("Lucky spin", OnSpinWheelIconClick)
        {
            Places = EventPlaces.SideButton | EventPlaces.Entry,
            Button = state => state with
            {
                Face = "minigames/ButtonSpinWheel",
                Caption = state.CanCollect ? app.Ui.Texts["MiniGames/Free"].ToString() : null,
            },
        });
        app.Sockets.TesterActions.Add(new(shown.Face.Name, "Add a free spin", () => manager.ChangeFreeSpinCount(isIncrease: true)));
        app.Sockets.TesterActions.Add(new(shown.Face.Name, "End the wait", manager.RemoveTimerKey));

        Popup OnSpinWheelIconClick() => new Vexo_SpinWheelView(app.Ui, manager, winners);
    }
}
