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
        Step("go back", () => Click(view.CloseButton));
        Expect("only the bubbles close", () => view is { IsOpen: true, ChoicesThumbs.Count: 0 });
        Step("leave", () => Click(view.CloseButton));
        Expect("a skipped reveal never reports its end", () => heard is ["skip", "choice", "closed"]);
    }
}
