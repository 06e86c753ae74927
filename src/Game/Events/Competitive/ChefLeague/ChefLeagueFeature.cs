/*
 * Registers the chef league by joining its controller, look and page into one contest, and leaves
 * Contest null if the services or the league's figures are unavailable, so readers of Contest must
 * allow for null.
 */
using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Competitive;

public sealed class ChefLeagueFeature : IFeature
{
    public Vexo_CommonEventStartCheck? Contest { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (ContestServices.In(app, "chef league") is not { } services) return;
        if (app.Game.Figures.Read<ChefLeagueData>() is not { } data) return;
        var look = new ContestLook("Chef League", Theme.Purple, "races/ChefLeagueHeader", "races/ChefLeagueStar",
            ActionPicture: "people/Level", app.Ui.Texts["Collect Stars and get amazing rewards!"]);
        Contest = new(new Vexo_ChefLeagueController(services.Events, services.Bots, data), look, services.Community,
            (shown, table) => new Vexo_ChefLeaguePlayAreaPopup(shown, table), testPoints: (Add: 2, Remove: 2));
    }
}
