using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>A pack that the shop sells.</summary>
/// <param name="Name">Must be unique: the game remembers by it which packs were taken today.</param>
public sealed record ShopPack(string Name, string Picture, RewardList Rewards)
{
    private static readonly Theme[] Themes = [Theme.Blue, Theme.Pink, Theme.Teal, Theme.Purple, Theme.Gold];

    /// <summary>The key of the pack's title. If there is no such text, the name is shown.</summary>
    public string Title => $"Shop/{Name}";

    /// <summary>The pack's event in the statistics, or <see cref="MiscEvents.none"/> if it has none.</summary>
    public MiscEvents Event => Enum.TryParse<MiscEvents>(Name, out var known) ? known : MiscEvents.none;

    /// <summary>The colour of the card.</summary>
    public string Colour { get; init; } = Theme.Gold.Name;

    /// <summary>Whether the shop shows the pack before the player asks for more.</summary>
    public bool Featured { get; init; }

    /// <summary>Whether the pack is also offered under the lives panel.</summary>
    public bool UnderLives { get; init; }

    /// <summary>The key of the text on the card's sticker, which has room for one or two words.</summary>
    public string? Sticker { get; init; }

    public Theme CardTheme() => Themes.First(theme => theme.Name == Colour) with { Card = $"shop/PackCard{Colour}" };

    public IEnumerable<string> Faults(string place) => Themes.Any(theme => theme.Name == Colour)
        ? Rewards.Faults(place)
        : [$"{place}: {Colour} is no colour of a card. Take one of {string.Join(", ", Themes.Select(theme => theme.Name))}."];
}
