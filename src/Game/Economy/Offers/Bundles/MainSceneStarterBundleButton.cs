using Dornapel.Game.App;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Economy;

/// <summary>
/// Draws the kind of bundle that the home shows, anew at each homecoming, and at a press one pack of that kind, of those that were not
/// taken today.
/// </summary>
public sealed class MainSceneStarterBundleButton(GameApp app, StarterBundlesData data)
{
    public static IReadOnlyList<PackKind> ButtonPacks => Enum.GetValues<PackKind>();

    /// <summary>The kind that is shown.</summary>
    public PackKind PackSelector { get; private set; }

    private readonly Dice dice = app.Game.DiceFor("Starter bundles");

    public bool CheckLevelCondition() => app.Game.MyDB.CurrentLevel >= data.UnlockLevel;

    public void EnableOneRandomButton() => PackSelector = dice.Pick(ButtonPacks);

    public bool HasAny(PackKind kind) => OnSale(kind).Any();

    public void OpenPack(PackKind kind)
    {
        if (OnSale(kind).ToList() is not { Count: > 0 } packs) return;
        var (id, pack) = dice.Pick(packs);
        app.Ui.Open(new StarterPacksShopBundles(app, kind, pack, id));
    }

    private IEnumerable<(string Id, Bundle Pack)> OnSale(PackKind kind)
    {
        var rests = new PackRests(app.Game);
        return data.Of(kind).Select((pack, place) => ($"{kind} bundle {place}", pack)).Where(pack => !rests.Rests(pack.Item1));
    }
}
