/*
 * Shows the count of moves left and redraws it whenever the moves report a change. A new count
 * sets the text and colour, then makes the number pulse, longer and twice when few moves are left.
 */
using System.Globalization;
using Dornapel.Game.Levels;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The moves that are left. The last few beat like a heart.</summary>
public sealed class MovesView : HudPanel
{
    private static readonly Colour Warm = Colour.Of("#d8283c");

    private readonly Match3LimitsDataManager moves;
    private readonly Label number;

    public MovesView(Stage stage, Match3LimitsDataManager moves) : base(stage, "Moves")
    {
        this.moves = moves;
        number = Add(new Label(stage.Lettering, "", 164) { Place = new(155, 172), Room = new(260, 0), Wraps = false });
        moves.Changed += Show;
        // Ends the subscription with the view, so that the longer-lived moves don't call a dead
        // label.
        Life.Own(new Ending(() => moves.Changed -= Show));
        Show();
    }

    private void Show()
    {
        var text = moves.Left.ToString(CultureInfo.InvariantCulture);
        // An unchanged count returns here, so neither colour nor pulse is touched.
        if (number.Text == text) return;
        // The label starts empty, so the first count appears without a pulse.
        var isFirst = number.Text.Length == 0;
        number.Text = text;
        number.Colour = moves.IsFew ? Warm : Cocoa;
        if (isFirst) return;
        if (moves.IsFew) number.Grow(1.25f, 0.1).Then().Shrink(1, 0.12).Then().Grow(1.15f, 0.1).Then().Shrink(1, 0.25, AutoEase.BackOut);
        else number.Grow(1.12f, 0.06).Then().Shrink(1, 0.16, AutoEase.BackOut);
    }
}
