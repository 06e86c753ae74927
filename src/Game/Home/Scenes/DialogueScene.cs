/*
 * Plays two story lines of room 2, going on from the first with a click and ending the dialogue by
 * skipping.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Home;

public sealed class DialogueScene : RoomScene
{
    protected override void Build()
    {
        var page = ShowRoom(new(CharType.Character, 2), done: 6);
        var story = page.CurrentAreaDecorationObjectsManager!.Content.Story;
        // Two lines are needed: one to go on to, and one still open when Skip is pressed.
        page.Dialogues.StartDialogue([.. story.Entries.SkipWhile(line => !line.StoryText.Contains("folding it wrongly")).Take(2)]);
        var view = (DialogueUI)Ui.Panels[0];
        var first = page.Dialogues.CurrentEntry;

        Step("the line is typed", () => AdvanceTime(1));
        Step("go on", () => Click(view.ContinueButton));
        Expect("the next line is spoken", () => page.Dialogues.CurrentEntry is { } line && line != first);
        Step("skip", () => Click(view.SkipButton));
        Expect("the dialogue is over", () => Ui.Panels.Count == 0);
    }
}
