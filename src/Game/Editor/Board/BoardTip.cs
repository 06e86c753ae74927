/*
 * Builds the tip anew only when the framed bounds or the level differ from those of the last call,
 * so Show can be called repeatedly at little cost. Each rebuild first removes the old tip, then
 * looks up the hovered square's first nameable thing. The bounds only place the tip; the text
 * comes from the square in board.Hand.
 */
using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>A tip that names the thing under the mouse, while the Choose tool is in hand.</summary>
internal sealed class BoardTip(LevelEditorManager editor, EditorBoardView board) : Node
{
    private object? shown;

    /// <param name="bounds">The bounds of the square, or of the block that covers it. Null shows no tip.</param>
    public void Show((Vector2 Corner, Vector2 Far)? bounds)
    {
        if (editor.Tools is not { CurrentActionMode: EditorActionMod.Choose, Pick: null }) bounds = null;
        object now = (bounds, editor.Level);
        if (now.Equals(shown)) return;
        shown = now;

        // Must be read before the old tip is removed. If one was already visible, the new one
        // starts opaque instead of waiting for the delay.
        var wasSeen = Children.Any(old => old.Opacity > 0);
        foreach (var old in Children.ToList()) old.Remove();
        if (bounds is not { } framed || board.Hand.Hovered is not { } at) return;
        var thing = SquarePanel.ThingsOn(editor.Level, at).FirstOrDefault(thing => thing.DropItemType != DropItemType.RandomDropColor);
        if (thing is null) return;

        var bench = editor.Bench;
        var names = editor.Names;
        var amount = thing.Block?.BlockAmount ?? 0;
        var lines = new Column(Gap.None,
            bench.Say(names.Of(thing), ink: Ink.Cocoa),
            amount > 1 ? bench.Say(names.Text("Holding", amount), Bench.Small, Ink.Caramel) : null,
            bench.Say(names.Text("OnBoard", thing.CountOn(editor.Level)), Bench.Small, Ink.Caramel))
        { Align = Align.Left };
        var tip = Add(new Row(12, editor.Pictures.Of(thing, 52), lines) { Ground = bench.Art("Tooltip"), Padding = new(14, 10) });

        var (corner, far) = framed;
        var half = tip.Size / 2 + new Vector2(Gap.Tiny);
        // Half includes the gap, so with half.X 110 the tip goes left only if corner.X exceeds
        // 220; otherwise it goes right of the bounds.
        var fitsOnTheLeft = corner.X > 2 * half.X;
        var x = fitsOnTheLeft ? corner.X - half.X : far.X + half.X;
        tip.Place = Vector2.Clamp(new(x, corner.Y), half, board.Size - half);
        tip.Opacity = wasSeen ? 1 : 0;
        tip.Begin().Wait(Bench.HintDelay).Then().FadeIn(0.1);
    }
}
