using Dornapel.Game.App;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Economy;

/// <summary>
/// Picks the kind of bundle that the home screen offers, at random each time the player comes home. A press on the button opens a random
/// pack of that kind. Packs that the player has taken today are left out.
/// </summary>
public sealed class MainSceneStarterBundleButton(GameApp app, StarterBundlesData data)
{
    public static IReadOnlyList<PackKind> ButtonPacks => Enum.GetValues<PackKind>();

    /// <summary>The kind that the home screen shows. Null once the player has taken all packs of the day.</summary>
    public PackKind? PackSelector => HasAny(drawnKind) ? drawnKind : KindsOnSale.Cast<PackKind?>().FirstOrDefault();

    private IEnumerable<PackKind> KindsOnSale => ButtonPacks.Where(HasAny);

    private readonly Dice dice = app.Game.DiceFor("Starter bundles");
    private PackKind drawnKind;

    public bool CheckLevelCondition() => app.Game.MyDB.CurrentLevel >= data.UnlockLevel;

    public void EnableOneRandomButton()
    {
        var kinds = KindsOnSale.ToList();
        if (kinds.Count > 0) drawnKind = dice.Pick(kinds);
    }

    public void OpenPack(PackKind kind)
    {
        var packs = OnSale(kind).ToList();
        if (packs.Count == 0) return;
        var (id, pack) = dice.Pick(packs);
        app.Ui.Open(new StarterPacksShopBundles(app, kind, pack, id));
    }

    private bool HasAny(PackKind kind) => OnSale(kind).Any();

    private IEnumerable<(string Id, Bundle Pack)> OnSale(PackKind kind)
    {
        var cooldowns = new PackCooldowns(app.Game);
        return data.Of(kind)
            .Select((pack, index) => (Id: $"{kind} bundle {index}", Pack: pack))
            .Where(offer => !cooldowns.IsCoolingDown(offer.Id));
    }
}
