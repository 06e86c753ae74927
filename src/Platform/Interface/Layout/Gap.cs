namespace Dornapel.Platform.Interface;

/// <summary>The distances that screens use.</summary>
public static class Gap
{
    public const float None = 0;

    /// <summary>Between a thing and its caption.</summary>
    public const float Tiny = 8;

    /// <summary>Between a picture and its words; between the rows of a list.</summary>
    public const float Small = 16;

    /// <summary>Between the parts of a panel; inside a card.</summary>
    public const float Medium = 28;

    /// <summary>Between groups; from a page's edge.</summary>
    public const float Large = 44;

    /// <summary>From a panel's edge.</summary>
    public const float Huge = 70;
}
