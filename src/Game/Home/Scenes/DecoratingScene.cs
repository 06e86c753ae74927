/*
 * Walks through the task bubbles of room 2: a task that costs too much is refused, then an
 * affordable one is paid for, its show is skipped and a dialogue follows.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Home;

public sealed class DecoratingScene : RoomScene
{
    protected override void Build()
    {
        // One star is too few for task 7 but pays for task 8 exactly, which leaves 0.
        var page = ShowRoom(new(CharType.Character, 2), done: 6, stars: 1);
        Rooms.ShowPanel();

        LetTimePass("the bubbles come");
        Step("press a task that is too expensive", () => Click(BubbleOf(7)));
        Expect("the player is told", () => Ui.Panels[^1] is NotEnoughBuildPanel);
        Step("close", () => Type(Key.Escape));
        Expect("the tasks are closed, too", () => Ui.Panels.Count == 0);
        // Needed because Escape closed the tasks along with the message.
        Step("open them again", () => Rooms.ShowPanel());
        Step("bring in the flour", () => Click(BubbleOf(8)));
        Step("skip the show", () => Click(Tasks));
        Expect("the star is paid", () => Game.MyDB.GetRewardData(RewardTypes.Star) == 0);
        Expect("a dialogue begins", () => page.Dialogues.IsDialogueActive);
    }
}
