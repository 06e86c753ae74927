/*
 * Builds the palette that takes a portal end in hand, with a list of the level's portals below it.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Editor;

/// <summary>The palette of portal ends, for sweets and for belts.</summary>
public sealed class EditorPortalOperations : Palette
{
    /// <summary>
    /// A press changes just the action of the current tool, so its other values, such as the portal
    /// index, carry over.
    /// </summary>
    public EditorPortalOperations(LevelEditorManager editor) : base(editor, EditorSection.Portals) => Put(
        Bench.Grid(new[] { EditorActionSelection.InPortal, EditorActionSelection.OutPortal, EditorActionSelection.ConveyorPortal }
            .Select(end => NamedCell(
                new(end), isChosen: () => Tool.Action == end, press: () => SelectCurrentSetDropType(Tool with { Action = end })))),
        Bench.When(() => Tool.Action != EditorActionSelection.ConveyorPortal, Bench.Setting(Text("ForPortal"),
            Bench.Number(Text("ForPortal"), () => Tool.CandyPortalIndex, editor.Tools.SetFigure, 0, 999))),
        new PortalList(editor),
        Bench.Note(Text("PortalsNote")));
}
