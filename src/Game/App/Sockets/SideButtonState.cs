namespace Dornapel.Game.App;

/// <summary>What a side button shows at this moment.</summary>
public readonly record struct SideButtonState
{
    /// <summary>Such a button comes first, and calls for a press.</summary>
    public bool CanCollect { get; init; }

    /// <summary>The figure on its badge; 0: none.</summary>
    public int Count { get; init; }

    /// <summary>The moment to which it counts down.</summary>
    public DateTime? EndsAt { get; init; }

    /// <summary>What stands under it while it counts down to nothing.</summary>
    public string? Caption { get; init; }
}
