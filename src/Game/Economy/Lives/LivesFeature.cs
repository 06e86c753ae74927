using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>What the player sees of the lives, and the ways to get them back sooner.</summary>
public sealed class LivesFeature : IFeature
{
    /// <summary>How many lives of other players wait in the inbox. Whoever has the inbox sets it.</summary>
    public Func<int> livesRequest { get; set; } = () => 0;

    private GameApp app = null!;

    public void PlugInto(GameApp app)
    {
        this.app = app;
        app.Doors.Lead(Door.Lives, closed => OpenMainHeartPanel().Closed += closed);
        app.Sockets.LivesMarks.Add(_ =>
        {
            var badge = FreeRequestLivesClaimText.Make(app.Ui, () => livesRequest(), size: 44);
            badge.Place = new(-4, 10);
            return badge;
        });
        var lives = app.Game.HeartRefillTimer;
        app.Sockets.TesterActions.Add(new("Lives", "None", () => lives.SetLifeAmount(0)));
        app.Sockets.TesterActions.Add(new("Lives", "Full", lives.TopupLife));
    }

    /// <summary>The panel that fits the player's lives; the one that is open already, if there is one.</summary>
    public Popup OpenMainHeartPanel()
    {
        var ui = app.Ui;
        var lives = app.Game.HeartRefillTimer;
        return ui.Panels.FirstOrDefault(panel => panel is MainHeartPanel or LivesFullPopupUI)
            ?? ui.Open<Popup>(lives.IsFull || lives.IsUnlimited ? new LivesFullPopupUI(ui) : new MainHeartPanel(app, livesRequest));
    }
}
