using Dornapel.Game.Board;
using Dornapel.Game.UI;

namespace Dornapel.Game.Editor;

/// <summary>The palette of sweets and other movable pieces.</summary>
public sealed class DropTypeOperations : Palette
{
    /// <summary>All kinds, coloured ones first. Each of the first lines of the palette shows one piece in its six colours.</summary>
    public static readonly IReadOnlyList<DropItemType> All =
    [
        .. DropKinds.Everything.OrderBy(GroupOf).ThenBy(kind => kind.Type).Select(kind => kind.Type),
        DropItemType.RandomDropColor,
    ];

    public DropTypeOperations(LevelEditorManager editor) : base(editor, EditorSection.Sweets) =>
        Put(Bench.Grid(All.Select(type => Match3ToolButton(Match3ToolData.NewropTypeTool(type), size: 53))),
            ToolCard(() => $"{Tool.DropItemType}"));

    private static int GroupOf(DropKind kind)
    {
        if (kind.IsCandyMatchable) return 0;
        return kind.IsPowerBoost ? 1 : 2;
    }
}
