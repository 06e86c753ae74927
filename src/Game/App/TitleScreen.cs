using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>The door of the bakery: the game's name, the baker, and a button that leads to the next level.</summary>
public sealed class TitleScreen : Node
{
    public TextButton PlayButton { get; }

    public TitleScreen(Stage stage)
    {
        var art = stage.Gallery;
        (Size, Pivot) = (new(Stage.Width, Stage.Height), default);
        Add(new Sprite(art["backdrops/Wallpaper"]) { Anchor = new(0.5f), Size = Size });
        Add(new Heading(stage.Lettering, "Dornapel", 210, Colour.Of("#98205a")) { Place = new(540, 400) });
        var baker = Add(new Sprite(art["characters/BakerHappy"])
        {
            Pivot = new(0.5f, 1),
            Place = new(540, 1412),
            Size = new(740),
            Clock = stage.Clocks.Real,
        });
        baker.Begin().StretchTo(0.99f, 1.015f, 1.4, AutoEase.SineInOut).Then().StretchTo(1, 1, 1.6, AutoEase.SineInOut).Loop();
        PlayButton = Add(new TextButton(stage, Tint.Green, "Play", 520, 170) { Place = new(540, 1570) });
    }
}
