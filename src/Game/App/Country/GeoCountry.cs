using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>Takes the player's country from the system, once, so that players who move stay in their old rankings.</summary>
public sealed class GeoCountry : IFeature
{
    public void PlugInto(GameApp app)
    {
        var game = app.Game;
        if (game.SPrefs.GetString(DBKeys.Country).Trim() != "") return;
        if (CountryFind(game) is { } countryName) game.SPrefs.SetString(DBKeys.Country, countryName);
        // A stored blank would hide the default country.
        else game.SPrefs.DeleteKey(DBKeys.Country);
    }

    /// <summary>Returns the player's country, or null if the system gives none. Then the next start tries again.</summary>
    public static string? CountryFind(GameRoot game) => game.Options.Outside.Locales
        .Where(locale => locale.Region != "")
        .Select(locale => game.Figures.Read<Countries>()?.Names.GetValueOrDefault(locale.Region.ToUpperInvariant()))
        .FirstOrDefault(name => name is not null);
}
