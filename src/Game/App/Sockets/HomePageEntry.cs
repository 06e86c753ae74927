using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>The content of a page of the home screen. It fills the whole surface, and the bars cover its edges.</summary>
/// <param name="Make">Called when the page is first opened after a homecoming.</param>
public sealed record HomePageEntry(HomePage Page, Func<Node> Make)
{
    /// <summary>The number on the page's button; hidden if 0. Called repeatedly, so it must not change anything.</summary>
    public Func<int>? Badge { get; init; }
}
