using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>Tells the player something that has happened, and waits until it is read.</summary>
public sealed class Notice : Dialog
{
    public Notice(Stage stage, string title, string text) : base(stage, title, height: 700, hasCross: false)
    {
        Body.Add(new Label(stage.Lettering, text, 54)
        {
            Colour = Ink.Cocoa,
            Place = new(450, 305),
            Room = new(740, 350),
        });
        Body.Add(new TextButton(stage, Tint.Green, stage.Texts["Button/AllRight"], 460, 150) { Place = new(450, 570), IsMain = true }).Pressed += Close;
    }
}
