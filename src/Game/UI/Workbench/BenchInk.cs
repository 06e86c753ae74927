using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>The colours of tools, which have a dark background.</summary>
public static class BenchInk
{
    public static readonly Colour Ground = Colour.Of("#190d1b");
    public static readonly Colour Text = Colour.Of("#fff1dc");
    public static readonly Colour Quiet = Colour.Of("#c9a9bb");
    public static readonly Colour Good = Colour.Of("#9be863");
    public static readonly Colour Fault = Colour.Of("#ff8f86");

    /// <summary>The colour of whatever is chosen, and of warnings.</summary>
    public static readonly Colour Gold = Colour.Of("#ffd23f");
}
