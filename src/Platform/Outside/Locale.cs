using static SDL.SDL3;

namespace Dornapel.Platform.Outside;

/// <summary>A language that the player has told the system, as in de and AT.</summary>
/// <param name="Region">Empty when the system names none.</param>
public sealed record Locale(string Language, string Region = "")
{
    /// <summary>The one that the player likes best comes first.</summary>
    public static unsafe IReadOnlyList<Locale> OfTheSystem()
    {
        int count;
        var all = SDL_GetPreferredLocales(&count);
        if (all == null) return [];
        var locales = new List<Locale>();
        for (var i = 0; i < count; i++) locales.Add(new(PtrToStringUTF8(all[i]->language) ?? "", PtrToStringUTF8(all[i]->country) ?? ""));
        SDL_free(all);
        return locales;
    }
}
