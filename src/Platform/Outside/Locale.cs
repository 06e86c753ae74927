using static SDL.SDL3;

namespace Dornapel.Platform.Outside;

/// <summary>A language that is set in the system, such as "de" with the region "AT".</summary>
/// <param name="Region">Empty if the system names none.</param>
public sealed record Locale(string Language, string Region = "")
{
    /// <summary>The languages of the system, the preferred one first.</summary>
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
