using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <param name="AutoOpenAfterSeconds">
/// The minimum time before the offer opens by itself, from the start of the game or from the last such opening.
/// </param>
public sealed record VipData(int UnlockLevel, int AutoOpenAfterSeconds, IReadOnlyList<Vexo_VIPPassData> VIPOfferDataList) : IFigures
{
    public static readonly IReadOnlyList<VipOfferType> Kinds = [VipOfferType.Daily, VipOfferType.Weekly, VipOfferType.Monthly];

    public static string File => "vip-pass.json";

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(UnlockLevel, 1, "unlockLevel"),
        .. Check.AtLeast(AutoOpenAfterSeconds, 0, "autoOpenAfterSeconds"),
        .. Check.Each(VIPOfferDataList, "vipOfferDataList", (pass, place) => pass.Faults(place)),
        .. Kinds.Where(kind => VIPOfferDataList.All(pass => pass?.OfferType != kind))
            .Select(kind => $"vipOfferDataList: the {kind} pass is missing."),
    ];
}
