using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The baker or the dog behind a panel's edge, with a kind word after a lost level.</summary>
public sealed class Comfort : Node
{
    /// <summary>The height that stays hidden behind the panel.</summary>
    public const float HiddenHeight = 36;

    private const int BakerLines = 12;
    private const int DogLines = 8;

    /// <param name="number">Chooses the speaker and the words. Even numbers show the baker, and odd ones the dog.</param>
    public Comfort(Ui ui, int number)
    {
        var isDog = number % 2 == 1;
        var lineNumber = number / 2;
        Size = new(1000, 633);
        Clock = ui.Stage.Clocks.Real;
        Add(ui.Picture(isDog ? "characters/DogConsole" : "characters/ChefConsole", 633)).Place = new(310, 316);

        var line = isDog ? $"Lost/Dog{lineNumber % DogLines + 1}" : $"Lost/Baker{lineNumber % BakerLines + 1}";
        var words = ui.Text(ui.Texts[line]);
        words.Room = new(380, 0);

        // The bubble grows from the tip of its tail, which points at the speaker.
        var bubble = Add(new Node { Place = new(490, 236), Scale = 0 });
        bubble.Add(new Column(0, words)
        {
            Ground = ui.Art["ui/BubbleBody"],
            Padding = new(36, 46, 36, 52),
            Pivot = new(0, 0.5f),
            Place = new(44, -70),
        });
        bubble.Add(new Sprite(ui.Art["ui/BubbleTail"]) { Pivot = new(0.5f, 0), Turn = 90 });
        bubble.Begin().Wait(0.5).Then().Grow(1, 0.3, AutoEase.BackOut);
    }
}
