/*
 * Plays a game from halfway by clicks: a reward, the coal, the free continue and the collection.
 * In between, it compares the tray with the stored board and counts the cloches that can be picked
 * after the continue.
 */
namespace Dornapel.Game.Events.MiniGames;

public sealed class SecretBoxScene : SecretBoxSceneBase
{
    protected override void Build()
    {
        var view = OpenGame(Midway);
        Step("pick a reward", () => Click(view.myGiftStands[Find(coal: false)].myButton));
        Step("watch", () => AdvanceTime(2));
        Expect("the tray holds what is stored", () => view.myBoard.GetMyAllRewards().SequenceEqual(Box.Current!.Board));
        Step("pick the coal", () => Click(view.myGiftStands[Find(coal: true)].myButton));
        Step("watch again", () => AdvanceTime(1.5));
        Step("continue for free", () => Click(view.currentActiveBtn!));
        Expect("the other three cloches are back", () => view.myGiftStands.Count(stand => stand.myButton.IsEnabled) == 3);
        Step("collect", () => Click(view.currentActiveBtn!));
    }
}
