namespace Dornapel.Game.UI;

/// <summary>How a <see cref="Bubble"/> comes.</summary>
public enum BubbleEntrance
{
    /// <summary>It grows out of its tip, a little too far.</summary>
    Pop,

    /// <summary>It grows out of its tip, without a sound: the ways to find a teammate.</summary>
    Rise,

    /// <summary>A quick remark, gone at once.</summary>
    Note,

    /// <summary>It folds open, and is gone at once: the contents of a pack.</summary>
    Unfold,

    /// <summary>It jumps out, and goes by itself after two seconds.</summary>
    Glance,
}
