using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

public sealed record StarterBundlesData(
    int UnlockLevel, IReadOnlyList<Bundle> StarterPacks, IReadOnlyList<Bundle> PremiumPacks, IReadOnlyList<Bundle> ExclusivePacks)
    : IFigures
{
    public static string File => "starter-bundles.json";

    public IReadOnlyList<Bundle> Of(PackKind kind) => kind switch
    {
        PackKind.Starter => StarterPacks,
        PackKind.Premium => PremiumPacks,
        _ => ExclusivePacks,
    };

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(UnlockLevel, 1, "unlockLevel"),
        .. Enum.GetValues<PackKind>().SelectMany(kind =>
            Check.Each(Of(kind), $"{kind}".ToLowerInvariant() + "Packs", (pack, place) => pack.Rewards.Faults(place))),
    ];
}
