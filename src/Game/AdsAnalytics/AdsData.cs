using Dornapel.Game.Foundation;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>The figures of the advertisements. How often they come is in the remote configuration.</summary>
public sealed record AdsData : IFigures
{
    public static string File => "ads.json";

    /// <summary>The formats that the bakery's network fills.</summary>
    public IReadOnlyList<AdType> Formats { get; init; } = [];

    public IReadOnlyDictionary<AdType, string> UnitIds { get; init; } = new Dictionary<AdType, string>();

    public IReadOnlyDictionary<AdType, string> TestUnitIds { get; init; } = new Dictionary<AdType, string>();

    /// <summary>Who lives in one of these plays without advertisements.</summary>
    public IReadOnlyList<string> AlternateCountries { get; init; } = [];

    /// <summary>Whether a player is asked about privacy at the first start. Otherwise the question waits in the settings.</summary>
    public bool AsksForConsent { get; init; }

    /// <summary>What a bubble on the home screen may hold: one of these, by chance. A star is always one.</summary>
    public IReadOnlyList<RewardList> adBubbles { get; init; } = [];

    public IEnumerable<string> Faults() => Formats
        .Where(format => UnitIds.GetValueOrDefault(format, "") == "" || TestUnitIds.GetValueOrDefault(format, "") == "")
        .Select(format => $"{format} is among the Formats, so it needs an entry in UnitIds and in TestUnitIds.")
        .Concat(adBubbles.SelectMany((rewards, place) => rewards.Faults($"bubble {place + 1}")));
}
