using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>Sends a player with too few coins to the shop.</summary>
public static class Match3ShopManager
{
    /// <summary>Opens the shop. In a level the panel stays open below it; at home the panel closes first.</summary>
    public static void ShowShopMenu(this GameApp app, Popup panel)
    {
        app.Ui.Toast("Coins/TooFew");
        if (!app.Doors.Has(Door.Shop)) return;
        if (app.Scene.Kind != MyScenes.Match3Scene) panel.Close();
        app.Doors.Open(Door.Shop);
    }
}
