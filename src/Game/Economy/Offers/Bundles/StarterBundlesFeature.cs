/*
 * Connects the bundles to the home screen. Each coming home draws a kind, and each side button
 * asks State whether to show itself, which compares its own kind with PackSelector and checks the
 * level.
 */
using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>Three kinds of bundles, each with a side button. At most one of the buttons is shown, picked at random.</summary>
public sealed class StarterBundlesFeature : IFeature
{
    public static string ButtonName(PackKind kind) => $"{kind} bundle";

    public void PlugInto(GameApp app)
    {
        if (app.Game.Figures.Read<StarterBundlesData>() is not { } data) return;
        var bundles = new MainSceneStarterBundleButton(app, data);
        app.OnComingHome(bundles.EnableOneRandomButton);
        foreach (var kind in MainSceneStarterBundleButton.ButtonPacks)
        {
            // The starter kind uses the plain name; the others append theirs, as in
            // "shop/SideSalePremium".
            var picture = kind == PackKind.Starter ? "shop/SideSale" : $"shop/SideSale{kind}";
            app.Sockets.SideButtons.Add(
                new(ButtonName(kind), picture, () => State(kind), () => bundles.OpenPack(kind)) { PrefersRight = true }, SideOrder.Bundles);
        }

        // PackSelector is null when no pack is on sale, which equals no kind, so all the buttons
        // hide.
        SideButtonState? State(PackKind kind) =>
            kind == bundles.PackSelector && bundles.CheckLevelCondition()
                ? new() { Caption = app.Ui.Texts[$"Offer/{kind}Bundle"] }
                : null;
    }
}
