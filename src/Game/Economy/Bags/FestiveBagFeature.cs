using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>The festive bag: a side button that names the level at which it opens.</summary>
public sealed class FestiveBagFeature : IFeature
{
    public const string ButtonName = "Festive bag";

    /// <summary>Null when its figures are broken.</summary>
    public FestiveBag? Bag { get; private set; }

    public void PlugInto(GameApp app)
    {
        var ui = app.Ui;
        if (app.Game.Figures.Read<FestiveBagData>() is not { } data) return;
        var bag = Bag = new(app.Game, data);
        app.Sockets.SideButtons.Add(
            new(ButtonName, "shop/SideFestiveBag", DecideSantaBagButton, OpenSantaBag), SideOrder.FestiveBag);

        // Nobody gets further than to the level after the last one.
        SideButtonState? DecideSantaBagButton() => bag.CanOpen ? new() { CanCollect = true, Caption = ui.Texts["Open"] }
            : bag.OpensAt <= app.Levels.LastLevel + 1 ? new() { Caption = ui.Texts["Gift/Level", bag.OpensAt] } : null;

        void OpenSantaBag()
        {
            if (bag.Open() is { } granted) ui.Open(new StarBagGiftScript(app, granted, isSantaBag: true));
            else ui.Toast(ui.Texts["StarBag/FestiveLocked", bag.OpensAt]);
        }
    }
}
