/*
 * Builds one pill for each choice and keeps its tile and label together in a list, in the order of
 * the choices. A press goes through Open, which sets Chosen and then raises Opened. The Chosen
 * setter repaints all pills, so setting it from code changes the look without raising the event.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Tabs inside a panel: pills side by side, with the chosen one raised and coloured.</summary>
public sealed class Pills : Row
{
    /// <summary>Raised when the player has chosen another pill.</summary>
    public event Action<int>? Opened;

    public int Chosen
    {
        get;
        set
        {
            // The number isn't clamped: one outside the list leaves every pill in the unchosen
            // look.
            field = value;
            for (var i = 0; i < pills.Count; i++)
            {
                var (tile, label) = pills[i];
                var isChosen = i == value;
                tile.Face = ui.Art[isChosen ? theme.Card : "ui/PanelInset"];
                label.Colour = isChosen ? Colour.White : Ink.Caramel;
                label.Outline = isChosen ? theme.Rim : Colour.None;
            }
        }
    }

    /// <summary>Returns a pill, for example to put a badge on it.</summary>
    public Button this[int number] => pills[number].Tile;

    private readonly Ui ui;
    private readonly Theme theme;
    private readonly List<(Tile Tile, Label Label)> pills = [];

    public Pills(Ui ui, Theme theme, params IEnumerable<Choice> choices) : base(Gap.Tiny)
    {
        this.ui = ui;
        this.theme = theme;
        FillsWidth = true;
        foreach (var (number, choice) in choices.Index())
        {
            var label = ui.Heading(choice.Words, TypeSize.Body, theme);
            label.Wraps = false;
            var inside = new Row(Gap.Tiny, choice.Icon is null ? null : ui.Picture(choice.Icon, 68), label)
            {
                Padding = new(Gap.Medium, 0),
            };
            var tile = Add(new Tile(ui.Art[theme.Card], inside) { FillsWidth = true, Height = 108 });
            // Each pass of the loop has its own number, so each handler keeps the index of its own
            // pill.
            tile.Pressed += () => Open(number);
            pills.Add((tile, label));
        }
        // Has to follow the loop, because the setter paints only the pills already in the list.
        Chosen = 0;
    }

    private void Open(int number)
    {
        if (number == Chosen) return;
        Chosen = number;
        Opened?.Invoke(number);
    }
}
