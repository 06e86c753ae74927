namespace Dornapel.Game.Home;

public sealed class DialogueLetterScene : RoomScene
{
    protected override void Build()
    {
        var page = ShowRoom(new(CharType.Character, 3), done: 0);
        page.Dialogues.StartDialogue([.. page.Room!.Content.Story.Entries.Where(line => line.StoryBoxType == StoryBoxType.Normal)]);
    }
}
