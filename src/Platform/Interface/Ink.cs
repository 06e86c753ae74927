using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>What words are written in.</summary>
public static class Ink
{
    /// <summary>On paper: what the player reads. Also the rim of white letters there.</summary>
    public static readonly Colour Cocoa = Colour.Of("#6b3416");

    /// <summary>On paper: the words beside it that say what it is.</summary>
    public static readonly Colour Caramel = Colour.Of("#a4602a");

    /// <summary>What is precious or stressed, on a dark ground or within a rim.</summary>
    public static readonly Colour Gold = Colour.Of("#ffe168");

    /// <summary>The rim of white letters on a pink ribbon.</summary>
    public static readonly Colour Berry = Colour.Of("#98205a");
}
