using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>Translates the names of countries. The English name is stored, so that players of all languages share a ranking.</summary>
public static class CountryWords
{
    public static string KeyOf(string country) => $"Country/{country}";

    public static Words NameOfCountry(this Texts texts, string country) => texts.Or(KeyOf(country), country);
}
