/*
 * Opens a list of choices over the tool, placed against the field that asked for it. The
 * constructor does all the work: it measures the field on the surface, decides between below and
 * above, and builds one button per choice in a scroll view. An optional foot goes under the rows
 * and receives Close, so that it can dismiss the list itself. Picking a row closes the list and
 * then runs that choice's action.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>The list of a drop-down field: below the field if it fits there, or else on the side with more room.</summary>
internal sealed class BenchMenu : Popup
{
    private const float RowHeight = 44;
    private const float Rim = 10;

    public BenchMenu(Bench bench, Node field, List<(Choice Choice, bool IsChosen, Action Pick)> choices, Func<Action, Node>? makeFoot)
        : base(bench.Ui, new Column(Gap.Tiny) { Ground = bench.Art("Tooltip"), Padding = Rim })
    {
        FadeSeconds = 0.08;
        ClosesOnPressBeside = true;
        PlayPopUpSound = false;
        BlackBG.IsVisible = false;
        InputDelay = AnimationDuration;

        var fieldStart = field.ToSurface(default);
        var fieldEnd = field.ToSurface(field.Size);
        var heightBelow = Height - fieldEnd.Y;
        var heightAbove = fieldStart.Y;
        // Five choices ask for 6 * 44 = 264 units. With 200 below the field and 500 above, the
        // list opens above.
        var neededHeight = (choices.Count + 1) * RowHeight;
        var isBelow = heightBelow >= neededHeight || heightBelow >= heightAbove;
        var width = Math.Max(fieldEnd.X - fieldStart.X, makeFoot is null ? 260 : 350);
        var rows = new Column(Gap.None, choices.Select(RowOf)) { Width = width - 2 * Rim };
        var heightAroundRows = makeFoot is null ? 60 : 180;
        var maxRowsHeight = (isBelow ? heightBelow : heightAbove) - heightAroundRows;
        ((Column)Body).Put(new ScrollView(rows) { Size = new(rows.Width, Math.Min(maxRowsHeight, rows.Height)) }, makeFoot?.Invoke(Close));

        // The pivot is the edge next to the field, so the list extends away from it whatever its
        // height.
        Body.Pivot = new(0, isBelow ? 0 : 1);
        Body.Place = new(Math.Min(fieldStart.X, Width - width - Gap.Tiny), isBelow ? fieldEnd.Y + 4 : fieldStart.Y - 4);

        Node RowOf((Choice Choice, bool IsChosen, Action Pick) row)
        {
            var picture = row.Choice.Icon is { } icon ? bench.Picture(icon, 32) : null;
            var inside = bench.Line(picture, bench.Say(row.Choice.Words, ink: Ink.Cocoa));
            inside.Height = RowHeight;
            inside.Padding = new(Rim, 0);
            inside.Corner = Rim;
            if (row.IsChosen) inside.Fill = Colour.Of("#ffc2dc");
            var button = new BenchButton(bench, look: null, inside) { FillsWidth = true };
            button.Pressed += () =>
            {
                Close();
                row.Pick();
            };
            return button;
        }
    }
}
