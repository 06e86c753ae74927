using Dornapel.Game.UI;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>An advertisement for the bakery itself. Its name is part of the names of its pictures and texts.</summary>
/// <param name="Headline">The colour around its headline.</param>
/// <param name="Ground">The darkest colour of its picture.</param>
public sealed record HouseCard(string Name, Theme Headline, Theme Ground)
{
    public static readonly IReadOnlyList<HouseCard> All = [new("Cake", Theme.Pink, Theme.Teal), new("Cupcakes", Theme.Pink, Theme.Purple)];
}
