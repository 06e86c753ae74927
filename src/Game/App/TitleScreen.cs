using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>The door of the bakery: the game's name, and a button that calls the baker.</summary>
public sealed class TitleScreen : Node
{
    private readonly Sprite baker;

    public TitleScreen(Stage stage)
    {
        var art = stage.Gallery;
        (Size, Pivot) = (new(Stage.Width, Stage.Height), default);
        Add(new Sprite(art["backdrops/Wallpaper"]) { Anchor = new(0.5f), Size = Size });
        Add(new Heading(stage.Lettering, "Dornapel", 210, Colour.Of("#98205a")) { Place = new(540, 460) });
        baker = Add(new Sprite(art["characters/BakerHappy"]) { Place = new(540, 1010), Scale = 0 });
        Add(new TextButton(stage, Tint.Green, "Knock", 520, 170) { Place = new(540, 1480) }).Pressed += CallTheBaker;
    }

    private void CallTheBaker()
    {
        baker.Scale = 0;
        baker.Grow(1.1f, 0.2).Then().Shrink(1, 0.12);
    }
}
