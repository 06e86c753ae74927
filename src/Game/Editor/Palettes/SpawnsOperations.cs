/*
 * Offers the tools for spawners, spawn patterns and balloons, with a form for the pattern to
 * paint.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Editor;

/// <summary>The palette of spawners and their patterns.</summary>
public sealed class SpawnsOperations : Palette
{
    public SpawnsOperations(LevelEditorManager editor) : base(editor, EditorSection.Spawns)
    {
        var patternTool = new Match3ToolData(EditorActionSelection.SpawnPattern);
        Put(
            Bench.Grid(NamedCell(Match3ToolData.NewFlagTool(SquareFlag.Spawn)), NamedCell(patternTool),
                NamedCell(Match3ToolData.NewFlagTool(SquareFlag.Balloons), Text("Balloons"))),
            Bench.Rule(),
            new EditorPatterDataToUI(editor, Text("PatternToPaint"), () => Tools.CopiedData ?? new(), changed =>
            {
                // The pattern is kept in Tools, outside this palette. Changing it also takes the
                // pattern tool in hand, ready to paint.
                Tools.CopiedData = changed;
                SelectCurrentSetDropType(patternTool);
            }, isBrush: true));
    }
}
