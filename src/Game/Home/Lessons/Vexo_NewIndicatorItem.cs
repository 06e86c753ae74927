using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>"NEW" in hopping letters over a button, while a lesson is due. A press on the button marks the lesson as seen.</summary>
public sealed class Vexo_NewIndicatorItem : Node
{
    private const double HopTime = 0.5;
    private const double LetterDelay = 0.5;
    private const float HopHeight = 10;

    private readonly Ui ui;

    public Vexo_NewIndicatorItem(Ui ui, Button listenOnButton, IUITutorialBase myEventCondition)
    {
        this.ui = ui;
        Anchor = new(0.5f, 0);
        Floats = true;
        Clock = ui.Stage.Clocks.Real;
        IsVisible = myEventCondition.CanPlayTutorial();
        if (!IsVisible) return;

        // The word is on the free corner of the button's picture. Any higher, it would seem to belong to whatever is above the button.
        Place = new(-42, 52);
        Turn = -10;
        AnimateText();
        ui.Texts.Changed += AnimateText;
        Life.AtEnd(() => ui.Texts.Changed -= AnimateText);
        listenOnButton.Pressed += OpenedMyPanel;

        void OpenedMyPanel()
        {
            listenOnButton.Pressed -= OpenedMyPanel;
            myEventCondition.TuronOffNew();
            Remove();
        }
    }

    private void AnimateText()
    {
        foreach (var old in Children.ToList()) old.Remove();
        var word = (string)ui.Texts["Lesson/New"];
        var letters = word.Select(letter => Add(ui.Heading($"{letter}", TypeSize.Tiny, on: Theme.Red))).ToList();
        var x = -letters.Sum(letter => letter.Width) / 2;
        foreach (var (number, letter) in letters.Index())
        {
            letter.X = x + letter.Width / 2;
            letter.Colour = Ink.Gold;
            x += letter.Width;
            letter.Begin().Wait(1 + number * LetterDelay).Then(() => letter.Begin()
                .MoveBy(0, -HopHeight, HopTime).Then().MoveBy(0, HopHeight, HopTime, AutoEase.QuadIn)
                .Wait((letters.Count - 1) * LetterDelay).Loop());
        }
    }
}
