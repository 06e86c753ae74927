using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>
/// Picks the lines of a dialogue and goes through them. It needs no screen, and tells of each dialogue's end exactly once.
/// </summary>
public sealed class DialogueManager(Clock clock, Life life, Log log)
{
    public IReadOnlyList<DialogueDataAsset> DialogueAssets { get; set; } = [];

    /// <summary>Off: the lines of both modes are spoken, merged by their numbers.</summary>
    public bool IsCharacterTypeFilteringEnabled { get; set; } = true;

    /// <summary>Null while nobody speaks.</summary>
    public DialogueDataEntry? CurrentEntry { get; private set; }

    public bool IsDialogueActive { get; private set; }

    public Signal OnDialogueStart { get; } = new(log);
    public Signal<DialogueDataEntry> OnDialogueEntryStart { get; } = new(log);
    public Signal<DialogueDataEntry> OnDialogueEntryComplete { get; } = new(log);

    public Signal OnDialogueCompleted { get; } = new(log);

    private Queue<DialogueDataEntry> queue = [];
    private Action? onComplete;
    private Moment? autoProgress;

    public static double GetAutoProgressDelay(DialogueDataEntry line) => 2 + 0.05 * line.StoryText.Length;

    /// <param name="task">0 is the room's introduction.</param>
    public void StartDialogue(AreaId area, int task, Action? then = null) => StartDialogue(
        InOrder(DialogueAssets.SelectMany(story => story.GetEntriesForArea(area.Number)).Where(line => line.WhenTask == task), area.Mode),
            then);

    public void StartDialogue(string storyId, CharType mode, Action? then = null) =>
        StartDialogue(InOrder(DialogueAssets.SelectMany(story => story.GetEntriesForStory(storyId)), mode), then);

    /// <param name="then">Runs at once where there is no line, or while another dialogue is being spoken.</param>
    public void StartDialogue(IReadOnlyList<DialogueDataEntry> lines, Action? then = null)
    {
        if (IsDialogueActive)
        {
            then?.Invoke();
            return;
        }

        (IsDialogueActive, queue, onComplete) = (true, new(lines), then);
        if (lines.Any(line => line.StoryFlow != StoryFlow.Skip)) OnDialogueStart.Raise();
        ContinueDialogue();
    }

    /// <summary>On to the next line, or to the end.</summary>
    public void ContinueDialogue()
    {
        autoProgress?.Cancel();
        if (CurrentEntry is { } spoken) OnDialogueEntryComplete.Raise(spoken);
        while (queue.TryDequeue(out var line))
        {
            CurrentEntry = line;
            OnDialogueEntryStart.Raise(line);
            if (line.StoryFlow == StoryFlow.Auto) autoProgress = clock.After(GetAutoProgressDelay(line), ContinueDialogue, life);
            if (line.StoryFlow != StoryFlow.Skip) return;
            OnDialogueEntryComplete.Raise(line);
        }

        EndDialogue();
    }

    /// <param name="isDropped">What it was spoken over has gone, and nothing follows it.</param>
    public void EndDialogue(bool isDropped = false)
    {
        if (!IsDialogueActive) return;
        var then = isDropped ? null : onComplete;
        (IsDialogueActive, CurrentEntry, onComplete) = (false, null, null);
        autoProgress?.Cancel();
        queue.Clear();
        OnDialogueCompleted.Raise();
        then?.Invoke();
    }

    private List<DialogueDataEntry> InOrder(IEnumerable<DialogueDataEntry> lines, CharType mode) =>
        [.. lines.Where(line => !IsCharacterTypeFilteringEnabled || line.CharacterType == mode).OrderBy(line => line.No)];
}
