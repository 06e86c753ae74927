/*
 * Plays the letter of room 3 as a dialogue, made of just those story entries whose box type is
 * Normal, in story order.
 */
namespace Dornapel.Game.Home;

public sealed class DialogueLetterScene : RoomScene
{
    protected override void Build()
    {
        var page = ShowRoom(new(CharType.Character, 3), done: 0);
        var story = page.CurrentAreaDecorationObjectsManager!.Content.Story;
        const StoryBoxType letterLine = StoryBoxType.Normal;
        var letter = story.Entries.Where(line => line.StoryBoxType == letterLine);
        page.Dialogues.StartDialogue([.. letter]);
    }
}
