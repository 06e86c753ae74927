using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>The door of the bakery: the game's name, and a button that calls the baker.</summary>
public sealed class TitleScreen : IInputTarget
{
    private readonly Node button;
    private readonly Sprite baker;
    private bool isPressed;

    public TitleScreen(Stage stage)
    {
        var (art, letters) = (stage.Gallery, stage.Lettering);
        stage.Root.Add(new Sprite(art["backdrops/Wallpaper"]) { Place = new(540, 960), Size = new(1080, 1920) });
        stage.Root.Add(new Label(letters, "Dornapel", 210)
        {
            Place = new(540, 460),
            Outline = Colour.Of("#98205a"),
            OutlineWidth = 14,
            Shadow = 12,
        });
        baker = stage.Root.Add(new Sprite(art["characters/BakerHappy"]) { Place = new(540, 1010), Scale = 0 });
        button = stage.Root.Add(new Node { Place = new(540, 1480), Size = new(520, 170) });
        button.Add(new Panel(art["ui/ButtonGreen"]) { Place = button.Size / 2, Size = button.Size });
        button.Add(new Label(letters, "Knock", 88)
        {
            Place = new(button.Width / 2, button.Height / 2 - 6),
            Outline = Colour.Of("#1f6a10"),
            OutlineWidth = 6,
            Shadow = 5,
        });
    }

    public void Take(Pointer pointer)
    {
        switch (pointer.Phase)
        {
            case PointerPhase.Down when button.Covers(pointer.Place):
                isPressed = true;
                button.Shrink(0.94f, 0.05);
                break;
            case PointerPhase.Up or PointerPhase.Cancel when isPressed:
                isPressed = false;
                button.Grow(1, 0.15);
                if (pointer.Phase == PointerPhase.Up && button.Covers(pointer.Place)) CallTheBaker();
                break;
        }
    }

    public void Take(Wheel wheel)
    {
    }

    public void Take(KeyPress key)
    {
        if (key is { Key: Key.Enter or Key.Space, IsRepeat: false }) CallTheBaker();
    }

    public void Take(TypedText text)
    {
    }

    public void LoseFocus() => Take(new Pointer(PointerPhase.Cancel, default));

    private void CallTheBaker()
    {
        baker.Scale = 0;
        baker.Grow(1.1f, 0.2).Then().Shrink(1, 0.12);
    }
}
