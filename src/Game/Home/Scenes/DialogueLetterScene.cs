namespace Dornapel.Game.Home;

public sealed class DialogueLetterScene : RoomScene
{
    protected override void Build()
    {
        var page = ShowRoom(new(CharType.Character, 3), done: 0);
        var story = page.CurrentAreaDecorationObjectsManager!.Content.Story;
        page.Dialogues.StartDialogue([.. story.Entries.Where(line => line.StoryBoxType == StoryBoxType.Normal)]);
    }
}
