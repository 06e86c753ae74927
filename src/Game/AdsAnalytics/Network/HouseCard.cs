using Dornapel.Game.UI;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>An advertisement for the bakery itself. Its name is part of the names of its pictures and texts.</summary>
/// <param name="HeadlineRim">The colour of the headline's rim.</param>
/// <param name="TextRim">The colour of the rim of the text below the headline.</param>
public sealed record HouseCard(string Name, Theme HeadlineRim, Theme TextRim)
{
    public static readonly IReadOnlyList<HouseCard> All = [new("Cake", Theme.Pink, Theme.Teal), new("Cupcakes", Theme.Pink, Theme.Purple)];
}
