namespace Dornapel.Game.Board;

/// <summary>The one movable piece of a square: a sweet, a special sweet, a cup, a penguin.</summary>
public sealed class DropCandyItemModel(int guid, DropKind kind) : BoardItem(guid)
{
    public DropKind Kind { get; } = kind;

    public DropItemType Type => Kind.Type;

    public override string Name { get; } = kind.Name;

    /// <summary>Whether a combination made this special sweet. Then it doesn't count as used when it goes off.</summary>
    public bool IsCreatedByCombo { get; init; }

    /// <summary>Whether a ladybug sits on the sweet. The ladybug flies to its goal when the sweet is destroyed.</summary>
    public bool IsLadyBugOn { get; set; }

    /// <summary>Whether a ladybug is on its way here.</summary>
    public bool IsBugChoosen { get; set; }
}
