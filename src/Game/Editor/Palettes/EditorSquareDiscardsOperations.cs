using Dornapel.Game.UI;

namespace Dornapel.Game.Editor;

/// <summary>The palette of switches that turn a rule off for one square.</summary>
public sealed class EditorSquareDiscardsOperations : Palette
{
    public EditorSquareDiscardsOperations(LevelEditorManager editor) : base(editor, EditorSection.Switches) => Put(
        Bench.Grid(SquareFlag.SquareDiscards.Select(flag => NamedCell(Match3ToolData.NewFlagTool(flag), Text($"Switch/{flag.Mark}")))),
        ToolCard(() => Tool.Flag!.HasNoEffect ? Text("NoEffect", ("what", Tool.Flag.Word)) : Tool.Flag.Word),
        Bench.Note(Text("SwitchesNote")));
}
