using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>A popup whose body is a panel with a ribbon. What it shows is put into the body, counted from its upper left corner.</summary>
public class Dialog : Popup
{
    /// <summary>The cross in the corner; null where the player has to choose.</summary>
    public Button? Cross { get; }

    private readonly int furniture;

    /// <param name="title">Stands on the ribbon; without one there is no ribbon.</param>
    /// <param name="middle">How high on the surface the panel's middle lies.</param>
    public Dialog(Ui ui, string title, float height, float width = 900, float middle = 990, bool hasCross = true)
        : base(ui, new Panel(ui.Art["ui/PanelFrame"]) { Size = new(width, height), Place = new(Stage.Width / 2, middle) })
    {
        var stage = ui.Stage;
        if (title.Length > 0)
        {
            var text = new Heading(stage.Lettering, title, 84, Ink.Berry) { Wraps = false };
            var ribbon = Body.Add(new Panel(stage.Gallery["ui/Ribbon"]) { Anchor = new(0.5f, 0), Y = -8 });
            ribbon.Width = Math.Clamp(text.Width + 270, 580, width - 240);
            ribbon.Add(text).Anchor = new(0.5f);
            text.Room = new(ribbon.Width - 60, 0);
        }
        if (hasCross)
        {
            Cross = Body.Add(new Button(stage.Gallery["ui/ButtonClose"]) { Name = "Close", Anchor = new(1, 0), Place = new(-26, 24) });
            Cross.Pressed += Close;
        }
        furniture = Body.Children.Count;
    }

    protected override void Back() => (Cross ?? Body.Children.OfType<Button>().FirstOrDefault(button => button.IsMain))?.Press();

    protected override void ComeIn()
    {
        base.ComeIn();
        var wait = 0.06;
        foreach (var part in Body.Children.Skip(furniture))
        {
            var (size, opacity) = (part.Stretch, part.Opacity);
            (part.Stretch, part.Opacity) = (size * 0.6f, 0);
            part.Begin().Wait(wait).Then().StretchTo(size.X, size.Y, 0.24, AutoEase.BackOut).FadeTo(opacity, 0.1);
            wait += 0.03;
        }
    }
}
