using Dornapel.Platform.Scene;

namespace Dornapel.Platform.Interface;

/// <summary>Tabs side by side on the upper edge of a panel, one of them chosen.</summary>
public class Tabs : Node
{
    private const float OtherTabsY = 10;
    private static readonly Colour OffColour = Colour.Of("#ffe2ae");

    /// <summary>Raised when the player has chosen another tab.</summary>
    public event Action<int>? Opened;

    /// <summary>The distance that the chosen tab reaches below the others, over the edge of the panel.</summary>
    public float Overlap
    {
        get;
        init
        {
            field = value;
            // Gives each tab its new height.
            Chosen = 0;
        }
    }

    /// <summary>The button of a tab, for example to put a badge on.</summary>
    public Button this[int number] => tabs[number].Button;

    public int Chosen
    {
        get;
        set
        {
            field = value;
            for (var i = 0; i < tabs.Count; i++)
            {
                var isChosen = i == value;
                tabs[i].Button.Face = stage.Gallery[isChosen ? "ui/TabOn" : "ui/TabOff"];
                tabs[i].Button.Height = Height + (isChosen ? Overlap : -OtherTabsY);
                tabs[i].Button.Y = isChosen ? 0 : OtherTabsY;
                tabs[i].Label.Colour = isChosen ? Ink.Cocoa : OffColour;
            }
        }
    }

    private readonly Stage stage;
    private readonly List<(Button Button, Label Label)> tabs = [];

    public Tabs(Stage stage, float width, params IReadOnlyList<Words> names)
    {
        this.stage = stage;
        var step = width / names.Count;
        for (var i = 0; i < names.Count; i++)
        {
            var button = Add(new Button(stage.Gallery["ui/TabOff"]) { Pivot = TopLeft, X = i * step, Width = step, Corner = 44 });
            var label = button.Content.Add(new Label(stage.Lettering, names[i], TypeSize.Body) { SingleLineWidth = step - 56, Y = 8 });
            tabs.Add((button, label));
            var number = i;
            button.Pressed += () => Open(number);
        }
        Size = new(width, tabs[0].Button.Height);
        Chosen = 0;
    }

    private void Open(int number)
    {
        if (number == Chosen) return;
        Chosen = number;
        Opened?.Invoke(number);
    }
}
