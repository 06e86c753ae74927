using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>The door of the bakery: the game's name, the baker behind her counter, and a button that leads to the next level.</summary>
public sealed class TitleScreen : Node
{
    /// <summary>Where the counter begins that the baker stands behind.</summary>
    private const float Counter = 1502;

    private static readonly string[] OnTheCounter = ["OrangeColor", "RedColor", "GreenColor", "BlueColor", "YellowColor", "PurpleColor"];

    public TextButton PlayButton { get; }

    /// <summary>The game's name and the button. They make room for what opens in front of them.</summary>
    public Node Sign { get; }

    public Button Settings { get; }

    public TitleScreen(Stage stage)
    {
        var art = stage.Gallery;
        (Size, Pivot) = (new(Stage.Width, Stage.Height), default);
        Add(new Sprite(art["backdrops/PlayKitchen"]) { Anchor = new(0.5f), Size = Size, IsStill = true });
        var baker = Add(new Sprite(art["characters/BakerHappy"])
        {
            Pivot = new(0.5f, 1),
            Place = new(540, Counter),
            Size = new(860),
            Clock = stage.Clocks.Real,
        });
        baker.Begin().StretchTo(0.99f, 1.015f, 1.4, AutoEase.SineInOut).Then().StretchTo(1, 1, 1.6, AutoEase.SineInOut).Loop();
        for (var i = 0; i < OnTheCounter.Length; i++)
        {
            // Three lie to her left, three to her right.
            var x = 76 + i * 120 + (i < 3 ? 0 : 328);
            Add(new Sprite(art[$"drops/{OnTheCounter[i]}"]) { Place = new(x, Counter - 32), Size = new(128) });
        }
        Sign = Add(new Node());
        Sign.Add(new Heading(stage.Lettering, "Dornapel", 220, Ink.Berry) { Place = new(540, 420) });
        PlayButton = Sign.Add(new TextButton(stage, Tint.Green, stage.Texts["Button/Play"], 560, 180) { Place = new(540, 1710), IsMain = true });
        Settings = Add(new Button(art["ui/ButtonRound"]) { Name = "Settings", Size = new(96), Place = new(1008, 60) });
        Settings.Content.Add(new Sprite(art["ui/Settings"]) { Size = new(70) });
    }
}
