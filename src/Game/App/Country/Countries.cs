using Dornapel.Game.Foundation;

namespace Dornapel.Game.App;

/// <summary>
/// The English names of countries, by their two-letter codes. Players are grouped by these names, so they must not change.
/// </summary>
public sealed record Countries(IReadOnlyDictionary<string, string> Names) : IFigures
{
    public static string File => "countries.json";

    public IEnumerable<string> Faults() =>
        Names.Where(country => string.IsNullOrWhiteSpace(country.Value)).Select(country => $"{country.Key} has no name.");
}
