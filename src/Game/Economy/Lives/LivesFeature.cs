using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>The panels that show the player's lives, and the ways to refill them.</summary>
public sealed class LivesFeature : IFeature
{
    /// <summary>Returns the number of lives from other players in the inbox. The feature that owns the inbox sets it.</summary>
    public Func<int> livesRequest { get; set; } = () => 0;

    private GameApp app = null!;

    public void PlugInto(GameApp app)
    {
        this.app = app;
        app.Doors.Lead(Door.Lives, closed => OpenMainHeartPanel().Closed += closed);
        app.Sockets.LivesMarks.Add(_ =>
        {
            // The inbox may set livesRequest later, so it is read at each call.
            var badge = FreeRequestLivesClaimText.Make(app.Ui, () => livesRequest(), size: 44);
            badge.Place = new(-4, 10);
            return badge;
        });
        var lives = app.Game.HeartRefillTimer;
        app.Sockets.TesterActions.Add(new("Lives", "None", () => lives.SetLifeAmount(0)));
        app.Sockets.TesterActions.Add(new("Lives", "Full", lives.TopupLife));
    }

    /// <summary>Opens the panel for full or for missing lives, or returns the one that is already open.</summary>
    public Popup OpenMainHeartPanel()
    {
        var ui = app.Ui;
        var lives = app.Game.HeartRefillTimer;
        return ui.Panels.FirstOrDefault(panel => panel is MainHeartPanel or LivesFullPopupUI)
            ?? ui.Open<Popup>(lives.IsFull || lives.IsUnlimited ? new LivesFullPopupUI(ui) : new MainHeartPanel(app, livesRequest));
    }
}
