using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>The colours of texts.</summary>
public static class Ink
{
    /// <summary>The main text on paper, and the rim of white letters there.</summary>
    public static readonly Colour Cocoa = Colour.Of("#6b3416");

    /// <summary>Labels beside the main text on paper.</summary>
    public static readonly Colour Caramel = Colour.Of("#a4602a");

    /// <summary>Something precious or emphasised, on a dark ground or within a rim.</summary>
    public static readonly Colour Gold = Colour.Of("#ffe168");

    /// <summary>The rim of white letters on a pink ribbon.</summary>
    public static readonly Colour Berry = Colour.Of("#98205a");
}
