using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.App.Scenes;

public sealed class NoticeScene : SmallScene
{
    protected override void Build()
    {
        var notice = new Notice(Stage, "Your game", "Your saved game was damaged. You play on from its copy of 1 May 2026, 18:30.");
        notice.OpenIn(Stage.Root);

        Step("go back", () => Type(Key.Escape));
        Expect("it is read", () => notice.Parent is null);
    }
}
