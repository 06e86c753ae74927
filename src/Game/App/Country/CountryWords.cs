using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>A country is stored by its English name, so that players of all languages meet in its rankings.</summary>
public static class CountryWords
{
    public static string KeyOf(string country) => $"Country/{country}";

    public static Words NameOfCountry(this Texts texts, string country) => texts.Or(KeyOf(country), country);
}
