using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>Bundles of three kinds, of which a side button shows one.</summary>
public sealed class StarterBundlesFeature : IFeature
{
    public static string ButtonName(PackKind kind) => $"{kind} bundle";

    public void PlugInto(GameApp app)
    {
        if (app.Game.Figures.Read<StarterBundlesData>() is not { } data) return;
        var button = new MainSceneStarterBundleButton(app, data);
        app.OnComingHome(button.EnableOneRandomButton);
        foreach (var kind in MainSceneStarterBundleButton.ButtonPacks)
        {
            var picture = kind == PackKind.Starter ? "shop/SideSale" : $"shop/SideSale{kind}";
            app.Sockets.SideButtons.Add(
                new(ButtonName(kind), picture, () => State(kind), () => button.OpenPack(kind)) { PrefersRight = true }, SideOrder.Bundles);
        }

        SideButtonState? State(PackKind kind) =>
            kind == button.PackSelector && button.CheckLevelCondition() && button.HasAny(kind)
                ? new() { Caption = app.Ui.Texts[$"Offer/{kind}Bundle"] }
                : null;
    }
}
