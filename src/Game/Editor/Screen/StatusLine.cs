/*
 * Builds the row once and then keeps its texts current in three ways. The hover event and the
 * follower both call ShowSquare for the place and its things. The follower also turns the result
 * of FirstFinding into an icon, a colour and words. The button effects and the file name are
 * passed as functions that read the editor's state when called.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>
/// The line at the bottom: the things under the mouse, the effects of its buttons, and the level's first fault and file name.
/// </summary>
public sealed class StatusLine : Row
{
    private readonly LevelEditorManager editor;
    private readonly EditorBoardView board;

    private KindNames Names => editor.Names;

    public StatusLine(LevelEditorManager editor, EditorBoardView board) : base(Gap.Tiny)
    {
        this.editor = editor;
        this.board = board;
        var bench = editor.Bench;
        Padding = new(18, 0);
        var place = bench.Say("", Bench.Small, BenchInk.Gold);
        var things = bench.Say("", Bench.Small);
        place.Width = 62;
        things.Width = 396;
        var sign = bench.Icon("Good", 24);
        var verdict = bench.Say("", Bench.Small);

        Put(
            bench.Icon("Pick", 24), place, things,
            bench.Icon("MouseLeft", 26), bench.Say(() => ButtonEffects().Left, Bench.Small, BenchInk.Quiet), new Spacer(8, 0),
            bench.Icon("MouseRight", 26), bench.Say(() => ButtonEffects().Right, Bench.Small, BenchInk.Quiet), new Spacer(8, 0),
            bench.Icon("MouseWheel", 26), bench.Caption(Names.Text("Zoom")), new Spacer(8, 0),
            new Row(Gap.Tiny, sign, verdict) { FillsWidth = true, Align = Align.Right }, new Spacer(12, 0),
            bench.Say(FileText, Bench.Small, BenchInk.Quiet));

        // The event covers moves of the mouse. The follower below calls ShowSquare as well,
        // because the things on a square can change while the mouse stays on it.
        board.Hand.HoverChanged += ShowSquare;
        bench.Follow(this, _ =>
        {
            ShowSquare();
            // The arms are tried in order, so "BeingTried" appears only when there is no finding;
            // a known fault or warning is shown even while the level is being tried.
            var (icon, ink, words) = FirstFinding() switch
            {
                null when editor.IsBeingTried => ("Robot", BenchInk.Quiet, Names.Text("BeingTried")),
                null => ("Good", BenchInk.Good, Names.Text("Checked")),
                { IsWarning: true } found => ("Warning", BenchInk.Gold, found.Text),
                var found => ("Fault", BenchInk.Fault, found.Text),
            };
            sign.Picture = bench.Art($"Icon{icon}");
            verdict.Colour = ink;
            verdict.Words = words;
        });

        void ShowSquare()
        {
            // Null when no square is hovered; both texts are then emptied so that the last
            // square's don't linger.
            var at = board.Hand.Hovered;
            place.Text = at is null ? "" : KindNames.Of(at.Value);
            things.Text = at is null ? "" : Describe(at.Value);
        }
    }

    private Words FileText() => editor.Edited.IsSaved
        ? editor.Address.LevelFileName
        : Names.Text("FileUnsaved", ("file", editor.Address.LevelFileName));

    /// <summary>
    /// The editor's own findings win over loose belts, even if the first of them is only a warning.
    /// Of several loose belts just the first is named, and it is reported as a warning, not a
    /// fault.
    /// </summary>
    private Finding? FirstFinding()
    {
        if (editor.Findings.FirstOrDefault() is { } finding) return finding;
        if (board.LooseBelts is not [var at, ..]) return null;
        return new(CheckKind.Rules, Names.Text("LooseBelt", ("place", KindNames.Of(at))), IsWarning: true);
    }

    /// <summary>
    /// The order of the arms matters. A held pick wins over every mode, and Swap, Eraser and Pan
    /// keep their texts even while a lesson is taught. A missing tool reads as Choose whatever mode
    /// is left: Paint with no CurrentTool gives Choose and "LetGo", not Paint and "Remove".
    /// </summary>
    private (Words Left, Words Right) ButtonEffects() => editor.Tools switch
    {
        { Pick: { } pick } => (pick.Name, Names.Text("Cancel")),
        { CurrentActionMode: EditorActionMod.Swap } => (Names.Of(EditorActionMod.Swap), Names.Text("Cancel")),
        { CurrentActionMode: EditorActionMod.Eraser or EditorActionMod.Pan } tools =>
            (Names.Of(tools.CurrentActionMode), Names.Of(tools.CurrentActionMode)),
        var tools when board.Hand.IsTeaching =>
            (Names.Text(tools.CurrentActionMode == EditorActionMod.Remove ? "Darken" : "AddLit"), Names.Text("Darken")),
        { CurrentTool: null } or { CurrentActionMode: EditorActionMod.Choose } => (Names.Of(EditorActionMod.Choose), Names.Text("LetGo")),
        var tools => (Names.Of(tools.CurrentActionMode), Names.Text("Remove")),
    };

    /// <summary>
    /// "Empty" stands in for the things alone, before the switches are added. A square with one
    /// switch and nothing on it therefore gives the text for "Empty", a comma and the switch's
    /// name.
    /// </summary>
    private string Describe(Square at)
    {
        if (editor.Level.SquareAt(at) is not { } square) return Names.Text("Hole");
        var things = SquarePanel.ThingsOn(editor.Level, at).Select(Names.Of).DefaultIfEmpty(Names.Text("Empty"));
        var switches = SquareFlag.All.Where(flag => flag.Get(square)).Select(Names.Of);
        return string.Join(", ", things.Concat(switches));
    }
}
