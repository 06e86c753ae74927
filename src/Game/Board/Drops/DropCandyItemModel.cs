namespace Dornapel.Game.Board;

/// <summary>The one movable piece of a square: a sweet, a special sweet, a cup, a penguin.</summary>
public sealed class DropCandyItemModel(int guid, DropKind kind) : BoardItem(guid)
{
    public DropKind Kind { get; } = kind;

    public DropItemType Type => Kind.Type;

    public override string Name { get; } = kind.Name;

    /// <summary>Made by a combination: its firing is no use of its own.</summary>
    public bool IsCreatedByCombo { get; init; }

    /// <summary>A ladybug sits on the sweet and flies to its goal when the sweet goes.</summary>
    public bool IsLadyBugOn { get; set; }

    /// <summary>A ladybug is on its way here.</summary>
    public bool IsBugChoosen { get; set; }
}
