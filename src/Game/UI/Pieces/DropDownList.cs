/*
 * Opens from a DropDown as a popup and reports the pressed row back to it. The constructor
 * measures the room around the field, picks a side, then sizes and places the body. Rows are
 * filled through Fill as the list asks for them, and a press ends in the field's Pick.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>The list of a <see cref="DropDown"/>: below the field, or above it if there is too little room below and more above.</summary>
internal sealed class DropDownList : Popup
{
    private const float RowHeight = 104;
    /// <summary>The half row shows that the list goes on.</summary>
    private const float MaxRows = 6.5f;
    private const float EnoughRoom = 700;

    public DropDownList(Ui ui, DropDown field) : base(ui, new Column(Gap.None) { Ground = ui.Art["ui/PanelSmall"], Padding = Gap.Medium })
    {
        FadeSeconds = 0.1;
        ClosesOnPressBeside = true;
        PlayPopUpSound = false;
        BlackBG.IsVisible = false;

        var fieldStart = field.ToSurface(default);
        var fieldEnd = field.ToSurface(field.Size);
        var roomAbove = fieldStart.Y;
        var roomBelow = Stage.Height - fieldEnd.Y;
        // With 750 below and 1100 above, the list goes below, since 750 reaches EnoughRoom. With
        // 500 below and 900 above, it goes above.
        var isBelow = roomBelow >= Math.Min(roomAbove, EnoughRoom);
        var room = (isBelow ? roomBelow : roomAbove) - 3 * Gap.Medium;
        var width = Math.Max(fieldEnd.X - fieldStart.X, 420);
        // The last row has no gap after it, so one Gap.Tiny is taken off: three choices need three
        // rows and two gaps.
        var height = Math.Min(room, Math.Min(field.Choices.Count, MaxRows) * (RowHeight + Gap.Tiny) - Gap.Tiny);

        var list = Body.Add(new Vexo_VerticleRecyclableScrollView<Column, int>(
            width - 2 * Gap.Medium, height, Gap.Tiny, () => new(Gap.None), Fill));
        list.Items = [.. Enumerable.Range(0, field.Choices.Count)];
        list.JumpTo(field.Chosen);

        // Keeps both edges on the stage. Math.Clamp throws if the list is wider than the stage.
        var middle = Math.Clamp((fieldStart.X + fieldEnd.X) / 2, width / 2, Stage.Width - width / 2);
        Body.Pivot = new(0.5f, isBelow ? 0 : 1);
        Body.Place = new(middle, isBelow ? fieldEnd.Y + Gap.Tiny : fieldStart.Y - Gap.Tiny);

        void Fill(Column holder, int number)
        {
            var cells = new Row(Gap.Small, DropDown.Cells(ui, field.Choices[number])) { Padding = new(Gap.Medium, 0), Height = RowHeight };
            var tile = new Tile(ui.Art[number == field.Chosen ? "ui/RowOwn" : "ui/PanelInset"], cells) { FillsWidth = true };
            tile.Pressed += () =>
            {
                // Pick ignores the value already chosen, so pressing that row only closes the
                // list.
                Close();
                field.Pick(number);
            };
            holder.Refill(tile);
        }
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        Body.Stretch = new(1, 0.6f);
        Body.Grow(1, 0.2, AutoEase.BackOut);
    }
}
