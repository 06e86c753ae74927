using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>The festive bag: a side button that shows the level at which the bag opens.</summary>
public sealed class FestiveBagFeature : IFeature
{
    public const string ButtonName = "Festive bag";

    /// <summary>Null if the figures of the festive bag are invalid.</summary>
    public FestiveBag? Bag { get; private set; }

    public void PlugInto(GameApp app)
    {
        var ui = app.Ui;
        if (app.Game.Figures.Read<FestiveBagData>() is not { } data) return;
        var bag = new FestiveBag(app.Game, data);
        Bag = bag;
        app.Sockets.SideButtons.Add(
            new(ButtonName, "shop/SideFestiveBag", DecideSantaBagButton, OpenSantaBag), SideOrder.FestiveBag);

        SideButtonState? DecideSantaBagButton()
        {
            if (bag.CanOpen) return new() { CanCollect = true, Caption = ui.Texts["Open"] };

            // A player who has won everything is one level past the last. A bag beyond that can't be opened, so its button is hidden.
            var canBeReached = bag.OpensAt <= app.Levels.LastLevel + 1;
            return canBeReached ? new() { Caption = ui.Texts["Gift/Level", bag.OpensAt] } : null;
        }

        void OpenSantaBag()
        {
            var granted = bag.Open();
            if (granted is not null) ui.Open(new StarBagGiftScript(app, granted, isSantaBag: true));
            else ui.Toast(ui.Texts["StarBag/FestiveLocked", bag.OpensAt]);
        }
    }
}
