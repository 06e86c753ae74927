using Dornapel.Game.UI;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Something that the bakery has to offer. Its pictures and texts are found by its name.</summary>
/// <param name="Headline">The rim of its headline.</param>
/// <param name="Ground">The darkest colour of its picture.</param>
public sealed record HouseCard(string Name, Theme Headline, Theme Ground)
{
    public static readonly IReadOnlyList<HouseCard> All = [new("Cake", Theme.Pink, Theme.Teal), new("Cupcakes", Theme.Pink, Theme.Purple)];
}
