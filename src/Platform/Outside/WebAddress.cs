namespace Dornapel.Platform.Outside;

/// <summary>Accepts only web pages, and no files, programs or other addresses.</summary>
public static class WebAddress
{
    /// <summary>Returns null for anything but http and https.</summary>
    public static Uri? Parse(string? text) => Uri.TryCreate(text, UriKind.Absolute, out var address) && Is(address) ? address : null;

    public static bool Is(Uri address) => address is { IsAbsoluteUri: true, Scheme: "http" or "https" };
}
