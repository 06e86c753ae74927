using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>The texts that come with a room, in English. The table of texts has their translations.</summary>
public static class StoryWords
{
    private const string Tasks = "Task/";
    private const string Lines = "Story/";
    private const string Names = "CharacterName/";

    /// <summary>The keys for translations of a room's texts.</summary>
    public static IEnumerable<string> KeysOf(AreaContent room) =>
        room.AreaTasks.Select(task => Tasks + task.TaskName).Concat(room.Story.Entries.Select(line => Lines + line.StoryText))
            .Append(Names + room.Layout.Name);

    /// <summary>The keys for translations of the texts on a room's card.</summary>
    public static IEnumerable<string> KeysOf(CharactersInfoHolder.EpisodeDetails card) =>
        [Names + card.EpisodeName, Names + card.CharacterName, card.CharacterAboutInfo];

    extension(Texts texts)
    {
        public Words NameOf(string name) => texts.Of(Names, name);

        public Words NameOf(TaskData task) => texts.Of(Tasks, task.TaskName);

        public Words Spoken(DialogueDataEntry line) => texts.Of(Lines, line.StoryText);

        private Words Of(string family, string english) => texts.Or(family + english, english);
    }
}
