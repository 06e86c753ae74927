/*
 * Skips the reveal of a finished room, opens and closes the choice of looks, and leaves. The
 * view's events are written to a list, so the last check covers both which events were raised and
 * their order.
 */
namespace Dornapel.Game.Home;

public sealed class RevealScene : RoomScene
{
    protected override void Build()
    {
        var view = RevealViewController.ShowRevealView(ShowRoom(new(CharType.Character, 1), done: 14));
        var heard = new List<string>();
        view.OnSkipSelected += () => heard.Add("skip");
        view.OnChoiceSelected += () => heard.Add("choice");
        view.OnRevealClosed += () => heard.Add("closed");
        view.SimpleAreaReveal!.OnAreaRevealCompleted += () => heard.Add("completed");

        LetTimePass("the room is reset");
        Step("skip", () => Click(view.SkipButton));
        Step("show the looks", () => Click(view.ChoiceButton));
        Expect("three looks can be changed", () => view.ChoicesThumbs.Count == 3);
        // The same button has two uses: while the looks are shown it only removes them, and the
        // next press closes the view.
        Step("go back", () => Click(view.CloseButton));
        Expect("the looks are gone, but the view is still open", () => view is { IsOpen: true, ChoicesThumbs.Count: 0 });
        Step("leave", () => Click(view.CloseButton));
        Expect("a skipped reveal isn't reported as completed", () => heard is ["skip", "choice", "closed"]);
    }
}
