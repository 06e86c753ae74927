using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>
/// Picks the lines of a dialogue and goes through them, without a screen. It reports the end of each dialogue exactly once.
/// </summary>
public sealed partial class DialogueManager(Clock clock, Life life, Log log)
{
    /// <summary>If false, a dialogue in the baker's room 3 also has the lines of the dog's room 3, and vice versa.</summary>
    public bool IsCharacterTypeFilteringEnabled { get; set; } = true;

    /// <summary>Null while nobody speaks.</summary>
    public DialogueDataEntry? CurrentEntry { get; private set; }

    public bool IsDialogueActive { get; private set; }

    public Signal OnDialogueStart { get; } = new(log);
    public Signal<DialogueDataEntry> OnDialogueEntryStart { get; } = new(log);
    public Signal<DialogueDataEntry> OnDialogueEntryComplete { get; } = new(log);

    public Signal OnDialogueCompleted { get; } = new(log);

    private readonly List<DialogueDataAsset> dialogueAssets = [];
    private Queue<DialogueDataEntry> currentDialogueQueue = [];
    private Action? onComplete;
    private Moment? autoProgress;

    public static double GetAutoProgressDelay(DialogueDataEntry line) => 2 + 0.05 * line.StoryText.Length;

    public void AddDialogueAsset(DialogueDataAsset asset)
    {
        if (!dialogueAssets.Contains(asset)) dialogueAssets.Add(asset);
    }

    public void RemoveDialogueAsset(DialogueDataAsset? asset) => dialogueAssets.RemoveAll(held => held == asset);

    /// <param name="task">0 is the room's introduction.</param>
    public IReadOnlyList<DialogueDataEntry> GetEntriesForAreaAndTask(AreaId area, int task) =>
        InOrder(dialogueAssets.SelectMany(story => story.GetEntriesForArea(area.Number)).Where(line => line.WhenTask == task), area.Mode);

    public void StartDialogue(AreaId area, int task, Action? then = null) => StartDialogue(GetEntriesForAreaAndTask(area, task), then);

    /// <param name="then">Called after the last line, or at once if there are no lines or another dialogue is running.</param>
    public void StartDialogue(IReadOnlyList<DialogueDataEntry> lines, Action? then = null)
    {
        if (IsDialogueActive)
        {
            then?.Invoke();
            return;
        }

        IsDialogueActive = true;
        currentDialogueQueue = new(lines);
        onComplete = then;
        var hasVisibleLines = lines.Any(line => line.StoryFlow != StoryFlow.Skip);
        if (hasVisibleLines) OnDialogueStart.Raise();
        ProcessNextEntry();
    }

    /// <summary>Goes on to the next line, or ends the dialogue after the last one.</summary>
    public void ContinueDialogue()
    {
        CompleteCurrentEntry();
        ProcessNextEntry();
    }

    /// <param name="isDropped">Whether the screen under the dialogue has gone. Then the callback isn't called.</param>
    public void EndDialogue(bool isDropped = false)
    {
        if (!IsDialogueActive) return;
        var then = isDropped ? null : onComplete;
        IsDialogueActive = false;
        CurrentEntry = null;
        onComplete = null;
        autoProgress?.Cancel();
        currentDialogueQueue.Clear();
        OnDialogueCompleted.Raise();
        then?.Invoke();
    }

    private void CompleteCurrentEntry()
    {
        autoProgress?.Cancel();
        if (CurrentEntry is { } spoken) OnDialogueEntryComplete.Raise(spoken);
    }

    private void ProcessNextEntry()
    {
        while (currentDialogueQueue.TryDequeue(out var line))
        {
            CurrentEntry = line;
            OnDialogueEntryStart.Raise(line);
            if (line.StoryFlow == StoryFlow.Auto) autoProgress = clock.After(GetAutoProgressDelay(line), ContinueDialogue, life);
            if (line.StoryFlow != StoryFlow.Skip) return;
            CompleteCurrentEntry();
        }

        EndDialogue();
    }

    private List<DialogueDataEntry> InOrder(IEnumerable<DialogueDataEntry> lines, CharType mode) =>
        [.. lines.Where(line => !IsCharacterTypeFilteringEnabled || line.CharacterType == mode).OrderBy(line => line.No)];
}
