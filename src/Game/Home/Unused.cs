using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Clips;

namespace Dornapel.Game.Home;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class AreaInfo
{
    /// <summary>The length in seconds. The index counts the clips in the order of their file.</summary>
    public static double GetAnimationClipLength(ClipLibrary animator, int clipIndex) =>
        animator.Names.ElementAtOrDefault(clipIndex)?.Split('/') is [var thing, var state] ? animator.Get(thing, state).Length : 0;
}

public sealed partial record AreaTabSpritesBundle
{
    public bool IsAreaSpriteDataExist(int areaID) => GetAreaSpriteData(areaID) is not null;
}

public sealed partial record AreaTaskProgressData
{
    public void ClearAllData() => AllTasksProgress.Clear();
}

public sealed partial record AssetLoadingEvent
{
    public int AreaNumber => ExtractAreaIdFromPath(AssetPath);

    /// <summary>Returns the first number between underscores and slashes, or -1. The number of a folder counts too.</summary>
    public static int ExtractAreaIdFromPath(string path) =>
        path.Split('_', '/', '\\').Select(piece => piece.ParseOrDefault(-1)).FirstOrDefault(number => number >= 0, -1);
}

public sealed partial class AutoTaskController
{
    public IReadOnlyList<int> GetQueuedTasks => [.. taskQueue];
}

public sealed partial class CharacterFadeController
{
    public bool IsFading => fade is { IsRunning: true };
}

public sealed partial class DecorationSaveSystem
{
    public bool HasAreaData(AreaId area) => GetAreaData(area) is { } data && data.CompletedTasks.Count + data.TaskChoices.Count > 0;
    public void RemoveSelectedChoice(AreaId area, int task) => GetAreaData(area)?.SetTaskChoice(task, -1);
}

public sealed partial record DialogueDataAsset
{
    public IEnumerable<DialogueDataEntry> GetEntriesForStory(string id) =>
        Entries.Where(line => line.StoryID.Equals(id, StringComparison.OrdinalIgnoreCase));

    public IEnumerable<DialogueDataEntry> GetEntriesForCharacterType(CharType mode) => Entries.Where(line => line.CharacterType == mode);

    public IEnumerable<DialogueDataEntry> GetEntriesForCharacter(string name) =>
        Entries.Where(line => line.CharacterName.Equals(name, StringComparison.OrdinalIgnoreCase));

    public DialogueDataEntry? GetEntryByNumber(int number) => Entries.FirstOrDefault(line => line.No == number);
    public IEnumerable<string> GetCharactersByType(CharType mode) => SpeakersOf(GetEntriesForCharacterType(mode));
}

public sealed partial class DialogueManager
{
    public void StartDialogue(string storyId, CharType mode, Action? then = null) =>
        StartDialogue(InOrder(dialogueAssets.SelectMany(story => story.GetEntriesForStory(storyId)), mode), then);
}

public sealed partial class Episodes
{
    /// <summary>Whether the story in the save has reached this episode. A save without a story is at episode 0.</summary>
    public bool IsEpisodeTaskUnlockedInData(int episode) => game.SPrefs.GetInt(DBKeys.StoryEpisodeNo) >= episode;
}

public sealed partial record TaskData
{
    /// <summary>Moves the camera back to its position at rest.</summary>
    public void SetDefaultPosition(Camera2D camera) => camera.SetDefaultCameraPosition(seconds: 0.5);
}

public sealed partial class SimpleAreaReveal
{
    public bool IsRevealing => reveal is { IsRunning: true };
}

public sealed partial class UserDataRefreshManager
{
    public void SetAutoRefresh(bool isWanted) => autoRefreshOnAreaDataUpdate = isWanted;

    public void ConfigureRefreshSystems(
        bool refreshDecorationSaveSystem, bool refreshAreaManager, bool refreshTaskManager, bool refreshCharacterIconDataSet) =>
        isOn = [refreshDecorationSaveSystem, refreshAreaManager, refreshTaskManager, refreshCharacterIconDataSet];
}
