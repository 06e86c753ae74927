namespace Dornapel.Game.Engine;

/// <summary>The states that things on the board have clips for.</summary>
public static class State
{
    public const string Idle = "Idle";
    public const string Destroy = "Destroy";

    /// <summary>A collected item disappears at once, and a flying picture replaces it.</summary>
    public const string Vanish = "Vanish";

    /// <summary>An obstacle loses a layer or is destroyed. The clip is that of the lost layer.</summary>
    public const string Break = "Break";

    /// <summary>Shakes what is left after an obstacle has lost a layer.</summary>
    public const string Jolt = "Jolt";

    /// <summary>A collected item flies to its goal, or an unused move flies to a square.</summary>
    public const string Collect = "Collect";

    public const string Open = "Open";
    public const string Close = "Close";

    /// <summary>Something flies in an arc onto a square.</summary>
    public const string Throw = "Throw";

    /// <summary>A guest, a bee or a block leaves the board.</summary>
    public const string Leave = "Leave";

    /// <summary>A balloon has risen by a square.</summary>
    public const string GoUpside = "GoUpside";

    /// <summary>A balloon escapes, in one of two ways.</summary>
    public const string BalloonDeflate = "BalloonDeflate";
    public const string BalloonDeflate2 = "BalloonDeflate2";

    public const string Click = "Click";
    public const string ShakeLeft = "ShakeLeft";
    public const string ShakeRight = "ShakeRight";
    public const string Hint = "Hint";
    public const string Land = "Land";
    public const string LandHard = "LandHard";
    public const string LandLeft = "LandLeft";
    public const string LandRight = "LandRight";
    public const string Born = "Born";
    public const string BornInGenerator = "BornInGenerator";

    /// <summary>The two items of a swap. The clips show the first one moving right and the second one moving left.</summary>
    public const string SwapPrimary = "SwapPrimary";
    public const string SwapSecondary = "SwapSecondary";

    /// <summary>The first item moves back after a swap that made no match.</summary>
    public const string SwapBack = "SwapBack";

    /// <summary>An item bumps into something that it can't be swapped with. The clip shows a move to the right.</summary>
    public const string SwapUnavailable = "SwapUnavailable";

    /// <summary>A special sweet moves onto another, and both go off.</summary>
    public const string SwapOnto = "SwapOnto";

    /// <summary>A matched sweet rushes into the special sweet that it helps to make.</summary>
    public const string Merge = "Merge";

    /// <summary>A special sweet appears.</summary>
    public const string PowerUp = "PowerUp";
    public const string PowerUpFast = "PowerUpFast";

    /// <summary>The items of a hint: the one to swap, those that it joins, and one to press. Obstacles play Hint instead.</summary>
    public const string TipPrimary = "TipPrimary";
    public const string TipSecondary = "TipSecondary";
    public const string TipTap = "TipTap";

    public const string PortalIn = "PortalIn";
    public const string PortalOut = "PortalOut";

    /// <summary>A belt carries an item into a portal, and out of another. The clips show a belt that runs to the right.</summary>
    public const string BeltIn = "BeltIn";
    public const string BeltOut = "BeltOut";
    public const string ShuffleStart = "ShuffleStart";
    public const string ShuffleEnd = "ShuffleEnd";
}
