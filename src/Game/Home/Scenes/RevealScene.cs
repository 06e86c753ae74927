namespace Dornapel.Game.Home;

public sealed class RevealScene : RoomScene
{
    protected override void Build()
    {
        var view = new RevealViewController(ShowRoom(new(CharType.Character, 1), done: 14));
        view.OpenOverRoom();

        Step("the room falls back", () => { });
        Step("skip", () => Click(view.SkipButton));
        Step("ask for the looks", () => Click(view.ChoiceButton));
        Expect("three can be changed", () => view.Hotspots.Count == 3);
        Step("back", () => Click(view.CloseButton));
        Expect("only the bubbles go", () => view is { IsOpen: true, Hotspots.Count: 0 });
    }
}
