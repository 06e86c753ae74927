using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>A side button that shows one of three kinds of bundle, drawn anew at each homecoming, and opens a pack of that kind.</summary>
public sealed class StarterBundlesFeature : IFeature
{
    /// <summary>The kind that the button shows.</summary>
    public PackKind PackSelector { get; private set; }

    public static string ButtonName(PackKind kind) => $"{kind} bundle";

    public void PlugInto(GameApp app)
    {
        var (ui, game) = (app.Ui, app.Game);
        if (game.Figures.Read<StarterBundlesData>() is not { } data) return;
        var (dice, kinds) = (game.DiceFor("Starter bundles"), Enum.GetValues<PackKind>());
        app.OnComingHome(() => PackSelector = dice.Pick(kinds));
        foreach (var kind in kinds)
        {
            var picture = kind == PackKind.Starter ? "shop/SideSale" : $"shop/SideSale{kind}";
            app.Sockets.SideButtons.Add(
                new(ButtonName(kind), picture, () => State(kind), () => OpenPack(kind)) { PrefersRight = true }, SideOrder.Bundles);
        }

        SideButtonState? State(PackKind kind) =>
            kind == PackSelector && game.MyDB.CurrentLevel >= data.UnlockLevel ? new() { Caption = ui.Texts[$"Offer/{kind}Bundle"] } : null;

        void OpenPack(PackKind kind)
        {
            var pack = dice.Pick(data.Of(kind));
            ui.Open(new OfferPanel(ui, kind, pack.Rewards, panel => panel.Deliver(app.Buy(pack.Name, pack.Rewards))) { Name = "Bundle" });
        }
    }
}
