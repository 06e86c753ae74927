namespace Dornapel.Platform.Outside;

/// <summary>Tells pages of the web from files, programs and whatever else an address can name.</summary>
public static class WebAddress
{
    /// <summary>Null for anything but http and https.</summary>
    public static Uri? Parse(string? text) => Uri.TryCreate(text, UriKind.Absolute, out var address) && Is(address) ? address : null;

    public static bool Is(Uri address) => address is { IsAbsoluteUri: true, Scheme: "http" or "https" };
}
