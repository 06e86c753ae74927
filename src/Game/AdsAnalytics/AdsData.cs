using Dornapel.Game.Foundation;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>The figures of the advertisements. Their frequency is in the remote configuration.</summary>
public sealed record AdsData : IFigures
{
    public static string File => "ads.json";

    /// <summary>The formats that the bakery's own network serves.</summary>
    public IReadOnlyList<AdType> Formats { get; init; } = [];

    public IReadOnlyDictionary<AdType, string> UnitIds { get; init; } = new Dictionary<AdType, string>();

    public IReadOnlyDictionary<AdType, string> TestUnitIds { get; init; } = new Dictionary<AdType, string>();

    /// <summary>The countries where the game shows no advertisements.</summary>
    public IReadOnlyList<string> AlternateCountries { get; init; } = [];

    /// <summary>Whether the player is asked about privacy at the first start. Otherwise the choices are only in the settings.</summary>
    public bool AsksForConsent { get; init; }

    /// <summary>
    /// The rewards that a bubble on the home screen may hold, picked at random. A bubble with a star pays exactly one star.
    /// </summary>
    public IReadOnlyList<RewardList> adBubbles { get; init; } = [];

    public IEnumerable<string> Faults() => Formats
        .Where(format => UnitIds.GetValueOrDefault(format, "") == "" || TestUnitIds.GetValueOrDefault(format, "") == "")
        .Select(format => $"{format} is among the Formats, so it needs an entry in UnitIds and in TestUnitIds.")
        .Concat(adBubbles.SelectMany((rewards, index) => rewards.Faults($"bubble {index + 1}")));
}
