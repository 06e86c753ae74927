/*
 * Shows the remaining moves, and tells extra moves from other changes by comparing moves.Added
 * with the total seen last. A rise sends a "+n" heading from the middle of the stage to the
 * number, which is written when the heading lands. Other changes go straight to Write unless a
 * heading is in flight. Step changes only recolour the number.
 */
using System.Globalization;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The moves that are left. The last few beat like a heart.</summary>
public sealed class MovesView : HudPanel
{
    private static readonly Colour Warm = Colour.Of("#d8283c");

    private readonly Match3LimitsDataManager moves;
    private readonly Label number;
    private readonly Stage stage;
    /// <summary>
    /// The total of added moves at the last look. It starts at the current total, so moves added
    /// before this view existed do not fly in.
    /// </summary>
    private int added;
    private bool isWaiting;

    public MovesView(Stage stage, MyCandyLevelMaster play) : base(stage, stage.Texts["Level/Moves"])
    {
        (this.stage, moves, added) = (stage, play.Moves, play.Moves.Added);
        number = Add(new Label(stage.Lettering, "", 164) { Place = new(155, 172), Room = new(260, 0), Wraps = false });
        moves.Changed += Show;
        play.State.StepChanged += Warn;
        Life.AtEnd(() =>
        {
            moves.Changed -= Show;
            play.State.StepChanged -= Warn;
        });
        Show();
    }

    // A win takes the worry away.
    private void Warn(PlayStep _) => number.Colour = moves.IsFew ? Warm : Ink.Cocoa;

    private void Show()
    {
        // If the total goes from 5 to 8, "+3" flies in. When a move is used up the total stays the
        // same, so this is 0 and the number is written directly.
        var more = moves.Added - added;
        added = moves.Added;
        if (more > 0) Fly(more);
        else if (!isWaiting) Write();
    }

    /// <summary>New moves fly in from the middle of the board, and count when they land.</summary>
    private void Fly(int more)
    {
        isWaiting = true;
        // The heading is a child of this card, so the middle of the stage is converted to the
        // card's coordinates, which number.X and number.Y already use.
        var middle = ToLocal(new(Stage.Width / 2, Stage.Height / 2));
        var flying = Add(new Heading(stage.Lettering, string.Create(CultureInfo.InvariantCulture, $"+{more}"), 150, Colour.Of("#1f6a14"))
        {
            Colour = Colour.Of("#c9ff8f"),
            Place = middle,
            Scale = 0,
        });
        stage.Sound("BoosterMoveStart");
        flying.Grow(1.5f, 0.3, AutoEase.BackOut).Wait(0.3).JumpTo(number.X, number.Y, 160, 0.7, ease: AutoEase.QuadIn).Shrink(0.7f, 0.7).Then(() =>
        {
            stage.Sound("BoosterHit");
            flying.Remove();
            isWaiting = false;
            Write();
        });
    }

    private void Write()
    {
        var text = moves.Left.ToString(CultureInfo.InvariantCulture);
        if (number.Text == text) return;
        var isFirst = number.Text.Length == 0;
        number.Text = text;
        number.Colour = moves.IsFew ? Warm : Ink.Cocoa;
        // The first write sets text and colour only, so a level that opens with few moves starts
        // in the warning colour without a beat or sound.
        if (isFirst) return;
        if (!moves.IsFew)
        {
            number.Grow(1.12f, 0.06).Then().Shrink(1, 0.16, AutoEase.BackOut);
            return;
        }
        stage.Sound("FewMoves");
        number.Grow(1.25f, 0.1).Then().Shrink(1, 0.12).Then().Grow(1.15f, 0.1).Then().Shrink(1, 0.25, AutoEase.BackOut);
    }
}
