using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>A room brings its own words along, in English. The table of texts holds them where a language has others.</summary>
public static class StoryWords
{
    private const string Tasks = "Task/", Lines = "Story/", Names = "CharacterName/";

    /// <summary>Under which another language has the room's words.</summary>
    public static IEnumerable<string> KeysOf(AreaContent room) =>
        room.AreaTasks.Select(task => Tasks + task.TaskName).Concat(room.Story.Entries.Select(line => Lines + line.StoryText))
            .Append(Names + room.Layout.Name);

    /// <summary>Under which another language has the words of a room's card.</summary>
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
