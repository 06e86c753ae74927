using Dornapel.Game.App;

namespace Dornapel.Game.Economy;

/// <summary>The panel of a bundle, in the look of its kind.</summary>
public sealed class StarterPacksShopBundles : OfferPanel
{
    public StarterPacksShopBundles(GameApp app, PackKind kind, Bundle pack, string id)
        : base(app.Ui, kind, pack.Rewards, panel => panel.Deliver(app.Buy(pack.Name, pack.Rewards, id: id)))
    {
        Name = "Bundle";
    }
}
