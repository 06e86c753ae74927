namespace Dornapel.Platform.Interface;

/// <summary>The type sizes that screens use.</summary>
public static class TypeSize
{
    /// <summary>The smallest size that can be read in a small window: a badge, a date.</summary>
    public const float Tiny = 30;

    /// <summary>A second line, a chip.</summary>
    public const float Small = 38;

    /// <summary>Sentences and captions.</summary>
    public const float Body = 46;

    /// <summary>A name, an amount, the head of a card.</summary>
    public const float Large = 56;

    /// <summary>The head of a panel or page.</summary>
    public const float Title = 84;

    /// <summary>The one number or word that a screen is about.</summary>
    public const float Huge = 110;
}
