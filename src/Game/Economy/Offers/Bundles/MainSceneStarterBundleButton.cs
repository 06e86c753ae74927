using Dornapel.Game.App;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Economy;

/// <summary>Draws the kind of bundle that the home shows, anew at each homecoming, and at a press one pack of that kind.</summary>
public sealed class MainSceneStarterBundleButton(GameApp app, StarterBundlesData data)
{
    public static IReadOnlyList<PackKind> ButtonPacks => Enum.GetValues<PackKind>();

    /// <summary>The kind that is shown.</summary>
    public PackKind PackSelector { get; private set; }

    private readonly Dice dice = app.Game.DiceFor("Starter bundles");

    public bool CheckLevelCondition() => app.Game.MyDB.CurrentLevel >= data.UnlockLevel;

    public void EnableOneRandomButton() => PackSelector = dice.Pick(ButtonPacks);

    public void OpenPack(PackKind kind) => app.Ui.Open(new StarterPacksShopBundles(app, kind, dice.Pick(data.Of(kind))));
}
