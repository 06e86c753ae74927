using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>A room brings its own words along, in English. The table of texts holds them where a language has others.</summary>
public static class StoryWords
{
    extension(Texts texts)
    {
        public Words NameOf(string name) => texts.Of("CharacterName/", name);

        public Words NameOf(TaskData task) => texts.Of("Task/", task.TaskName);

        public Words Spoken(DialogueDataEntry line) => texts.Of("Story/", line.StoryText);

        private Words Of(string family, string english) => texts.Has(family + english) ? texts[family + english] : Words.Plain(english);
    }
}
