using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>Tells the player something that has happened, and waits until it is read.</summary>
public sealed class Notice : Dialog
{
    public Notice(Ui ui, string title, string text) : base(ui, title, height: 700, hasCross: false)
    {
        Body.Add(new Label(Stage.Lettering, text, 54)
        {
            Colour = Ink.Cocoa,
            Place = new(450, 305),
            Room = new(740, 350),
        });
        Body.Add(new TextButton(Stage, Tint.Green, Stage.Texts["Button/AllRight"], 460, 150) { Place = new(450, 570), IsMain = true }).Pressed += Close;
    }
}
