using Dornapel.Game.UI;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>A text is asked for on a panel.</summary>
public sealed class TouchKeyBoardScene : UiScene
{
    protected override void Build()
    {
        var keyboard = new Vexo_TouchKeyBoardManager(Ui);
        var answers = new List<(bool, string)>();
        Open();

        Step("write, and think better of it", () =>
        {
            Type("Good ");
            Tap("Close");
        });
        Step("open it twice", () =>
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
        Expect("the first words were kept", () => answers is [(false, ""), (true, "Good luck")]);

        void Open() => keyboard.OpenTouchKeyBoard((isEntered, text) => answers.Add((isEntered, text)));
    }
}
