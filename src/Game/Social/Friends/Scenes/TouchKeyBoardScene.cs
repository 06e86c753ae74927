/*
 * Checks that closing the keyboard panel answers with false and an empty text yet keeps the draft,
 * and that opening it twice yields one answer.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>The panel that asks for a text.</summary>
public sealed class TouchKeyBoardScene : UiScene
{
    protected override void Build()
    {
        var keyboard = new Vexo_TouchKeyBoardManager(Ui);
        var answers = new List<(bool IsEntered, string Text)>();
        Open();

        Step("write something, and close the panel", () =>
        {
            Type("Good ");
            Tap("Close");
        });
        Step("open it again, with two calls", () =>
        {
            Open();
            Open();
        });
        Step("write on", () =>
        {
            Type(Key.End);
            Type("luck");
            Type(Key.Enter);
        });
        // Close gives the first pair. Then "luck" is added after the kept "Good ", and Enter gives
        // the second pair, while the repeated call adds none of its own.
        Expect("the second call has no effect, and the unsent words were kept", () => answers is [(false, ""), (true, "Good luck")]);

        void Open() => keyboard.OpenTouchKeyBoard((isEntered, text) => answers.Add((isEntered, text)));
    }
}
