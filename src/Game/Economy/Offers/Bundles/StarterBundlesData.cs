/*
 * Holds the unlock level and the packs of each kind, and reports the figures that break the rules.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <summary>
/// The order of the packs matters: a pack's cooldown is found by kind and index, such as "Starter
/// bundle 0", so a moved pack takes over the cooldown of its new place.
/// </summary>
public sealed record StarterBundlesData(
    int UnlockLevel, IReadOnlyList<Bundle> StarterPacks, IReadOnlyList<Bundle> PrimiumPacks, IReadOnlyList<Bundle> ExclusivePacks)
    : IFigures
{
    public static string File => "starter-bundles.json";

    public IReadOnlyList<Bundle> Of(PackKind kind) => kind switch
    {
        PackKind.Starter => StarterPacks,
        PackKind.Premium => PrimiumPacks,
        _ => ExclusivePacks,
    };

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(UnlockLevel, 1, "unlockLevel"),
        .. Faults(StarterPacks, "starterPacks"),
        .. Faults(PrimiumPacks, "primiumPacks"),
        .. Faults(ExclusivePacks, "exclusivePacks"),
    ];

    private static IEnumerable<string> Faults(IReadOnlyList<Bundle> packs, string name) =>
        Check.Each(packs, name, (pack, place) => pack.Rewards.Faults(place));
}
