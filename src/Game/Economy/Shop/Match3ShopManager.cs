using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>The way from a price that the player can't pay to where there are coins.</summary>
public static class Match3ShopManager
{
    /// <summary>In a level the shop opens over the panel, which waits; at home the panel makes way.</summary>
    public static void ShowShopMenu(this GameApp app, Popup panel)
    {
        app.Ui.Toast("Coins/TooFew");
        if (!app.Doors.Has(Door.Shop)) return;
        if (app.Scene.Kind != MyScenes.Match3Scene) panel.Close();
        app.Doors.Open(Door.Shop);
    }
}
