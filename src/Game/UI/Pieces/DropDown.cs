using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A field that shows the chosen value. A press opens a list of all values.</summary>
public sealed class DropDown : Tile
{
    /// <summary>Raised when the player has chosen another value.</summary>
    public event Action<int>? Picked;

    public IReadOnlyList<Choice> Choices { get; }

    public int Chosen
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, Choices.Count - 1);
            var arrow = ui.Picture("ui/ButtonRound", 80);
            arrow.Add(ui.Picture("ui/Down", 48)).Anchor = new(0.5f, 0.44f);
            Inside.Refill([.. Cells(ui, Choices[field]), arrow]);
        }
    }

    private readonly Ui ui;

    /// <param name="name">The control's name for testers and scripts, such as "Level".</param>
    public DropDown(Ui ui, string name, IReadOnlyList<Choice> choices, int chosen = 0, float width = 420)
        : base(ui.Art["ui/Field"], new Row(Gap.Small) { Padding = new(Gap.Medium, 12, Gap.Tiny, 0), Size = new(width, 100) })
    {
        ArgumentOutOfRangeException.ThrowIfZero(choices.Count);
        this.ui = ui;
        Name = name;
        Choices = choices;
        Chosen = chosen;
        Pressed += () => ui.Open(new DropDownList(ui, this), Life);
    }

    internal static IEnumerable<Node?> Cells(Ui ui, Choice choice)
    {
        var label = ui.Text(choice.Words, align: Align.Left);
        label.Wraps = false;
        label.FillsWidth = true;
        return [choice.Icon is null ? null : ui.Picture(choice.Icon, 64), label];
    }

    internal void Pick(int number)
    {
        if (number == Chosen) return;
        Chosen = number;
        Picked?.Invoke(number);
    }
}
