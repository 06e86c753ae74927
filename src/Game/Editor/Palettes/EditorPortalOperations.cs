using Dornapel.Game.UI;

namespace Dornapel.Game.Editor;

/// <summary>The ends of portals, for what falls and for belts.</summary>
public sealed class EditorPortalOperations : Palette
{
    public EditorPortalOperations(LevelEditorManager editor) : base(editor, EditorSection.Portals) => Put(
        Bench.Grid(new[] { EditorActionSelection.InPortal, EditorActionSelection.OutPortal, EditorActionSelection.ConveyorPortal }
            .Select(end => NamedCell(new(end), isChosen: () => Tool.Action == end))),
        Bench.When(() => Tool.CandyPortalIndex > 0, Bench.Say(
            () => Text("ForPortal", Tool.CandyPortalIndex), Bench.Small, BenchInk.Gold)),
        new PortalList(editor),
        Bench.Note(Text("PortalsNote")));
}
