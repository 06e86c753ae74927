using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>What fills a page of the home screen. It is as large as the surface; the bars lie over it.</summary>
/// <param name="Make">Called when the page is first shown after coming home.</param>
public sealed record HomePageEntry(HomePage Page, Func<Node> Make)
{
    /// <summary>The figure on its button in the bar; 0: none. Asked again and again, so it only reads.</summary>
    public Func<int>? Badge { get; init; }
}
