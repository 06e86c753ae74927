using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The secret box. Its button offers a new game, or continues one that was interrupted.</summary>
public sealed class SecretBoxFeature : IFeature
{
    /// <summary>Null if the file with the figures is broken.</summary>
    public Vexo_SecretBoxController? Box { get; private set; }

    /// <summary>The event as the home screen shows it. Null if the file with the figures is broken.</summary>
    public Vexo_MyEventsInitializer? Shown { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (app.Find<EventsFeature>()?.Events is not { } events || app.Game.Figures.Read<SecretBoxData>() is not { } data) return;
        var box = new Vexo_SecretBoxController(events, data);
        Box = box;
        Shown = events.Show(box, new("Secret box", OnEventButtonClicked)
        {
            // A caption replaces the countdown while today's free game is available.
            Button = state => box.isDailyFreeAvalible
                ? state with { EndsAt = EndTime.Never, Caption = app.Ui.Texts["SecretBox/Cloche"] }
                : state,
            Help =
            [
                ("minigames/SecretLid2", "SecretBox/Help1"), ("minigames/SecretBomb", "SecretBox/Help2"),
                ("minigames/SecretGrandPrize", "SecretBox/Help3"),
            ],
        });

        Popup OnEventButtonClicked() =>
            box.Current is null ? new Vexo_SecretBoxPlayPanel(app.Ui, box, Shown!) : new Vexo_SecretBoxView(app.Ui, box, Shown!);
    }
}
