using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>One thing on the shop's shelves.</summary>
/// <param name="Name">No two packs may share one: by it the game knows which was taken today.</param>
public sealed record ShopPack(string Name, string Picture, RewardList Rewards)
{
    private static readonly Theme[] Themes = [Theme.Blue, Theme.Pink, Theme.Teal, Theme.Purple, Theme.Gold];

    /// <summary>The key of a bundle's title.</summary>
    public string Title => $"Shop/{Name}";

    /// <summary>In the statistics; <see cref="MiscEvents.none"/> for a pack that they don't know.</summary>
    public MiscEvents Event => Enum.TryParse<MiscEvents>(Name, out var known) ? known : MiscEvents.none;

    /// <summary>Of its card.</summary>
    public string Colour { get; init; } = Theme.Gold.Name;

    /// <summary>It is seen before the player asks for more.</summary>
    public bool Featured { get; init; }

    /// <summary>It also slides by under the lives panel.</summary>
    public bool UnderLives { get; init; }

    /// <summary>The key of one or two words that are stuck on its card.</summary>
    public string? Sticker { get; init; }

    public Theme CardTheme() => Themes.First(theme => theme.Name == Colour) with { Card = $"shop/PackCard{Colour}" };

    public IEnumerable<string> Faults(string place) => Themes.Any(theme => theme.Name == Colour)
        ? Rewards.Faults(place)
        : [$"{place}: {Colour} is no colour of a card. Take one of {string.Join(", ", Themes.Select(theme => theme.Name))}."];
}
