using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>Translates the texts that come with a room. Their keys contain the English text.</summary>
public static class StoryWords
{
    private const string Tasks = "Task/";
    private const string Lines = "Story/";
    private const string RoomAndCharacterNames = "CharacterName/";

    /// <summary>The keys for translations of a room's texts.</summary>
    public static IEnumerable<string> KeysOf(AreaContent room) =>
        room.AreaTasks.Select(task => Tasks + task.TaskName).Concat(room.Story.Entries.Select(line => Lines + line.StoryText))
            .Append(RoomAndCharacterNames + room.Layout.Name);

    /// <summary>The keys for translations of the texts on a room's card. The text about the character is its own key.</summary>
    public static IEnumerable<string> KeysOf(CharactersInfoHolder.EpisodeDetails card) =>
        [RoomAndCharacterNames + card.EpisodeName, RoomAndCharacterNames + card.CharacterName, card.CharacterAboutInfo];

    extension(Texts texts)
    {
        public Words NameOf(string name) => texts.Of(RoomAndCharacterNames, name);

        public Words NameOf(TaskData task) => texts.Of(Tasks, task.TaskName);

        public Words Spoken(DialogueDataEntry line) => texts.Of(Lines, line.StoryText);

        private Words Of(string family, string english) => texts.Or(family + english, english);
    }
}
