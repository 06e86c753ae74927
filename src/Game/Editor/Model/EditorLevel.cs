using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Editor;

/// <summary>The level that is being edited, with its history since it was opened.</summary>
public sealed class EditorLevel(LevelDraft opened, bool isSaved = true)
{
    public LevelDraft Draft { get; private set; } = opened;

    /// <summary>Read-only: changes go through <see cref="Edit"/>.</summary>
    public CandyLevelData CurrentLevel => Draft.Level;

    public bool IsSaved => Draft == saved;

    public bool CanUndo => AllLevelsData.Count > 0;

    /// <summary>The number of steps that can be undone.</summary>
    public int Steps => AllLevelsData.Count;

    /// <summary>The earlier states, with the latest on top.</summary>
    private readonly Stack<LevelDraft> AllLevelsData = [];

    private LevelDraft? saved = isSaved ? opened : null;
    private object? stroke;

    /// <summary>The level with its original shape, and with the shape that was tried last.</summary>
    private (CandyLevelData Original, CandyLevelData Shaped)? OriginalSquares;

    /// <summary>Applies a change to a copy, and keeps the copy only if nothing was refused.</summary>
    /// <param name="stroke">Consecutive edits with the same stroke are undone together.</param>
    public Refusal? Edit(Action<CandyBoard> change, object? stroke = null)
    {
        var board = new CandyBoard(CurrentLevel.Copy());
        change(board);
        if (board.Refusal is not null) return board.Refusal;
        board.RemoveOrphans();
        board.AddMissingSpawners(CurrentLevel);

        // Unchanged squares are shared with the step before, to save memory.
        var squares = board.Level.squaresItem;
        var before = CurrentLevel.squaresItem;
        for (var i = 0; i < Math.Min(squares.Count, before.Count); i++)
            if (squares[i].IsSameAs(before[i])) squares[i] = before[i];
        UpdateCurrentLevel(Draft with { Level = board.Level }, stroke);
        return null;
    }

    public void UpdateCurrentLevel(LevelDraft next, object? stroke = null)
    {
        if (next.IsSameAs(Draft)) return;
        if (stroke is null || stroke != this.stroke) AllLevelsData.Push(Draft);
        this.stroke = stroke;
        Draft = next;

        // A stroke that has changed everything back isn't kept as a step.
        if (next.IsSameAs(AllLevelsData.Peek())) UndoApply();
    }

    /// <returns>False when there is nothing to undo.</returns>
    public bool UndoApply()
    {
        if (!AllLevelsData.TryPop(out var draft)) return false;
        Draft = draft;
        stroke = null;
        return true;
    }

    /// <summary>Restores the level as it was after the first <paramref name="step"/> steps. This can be undone too.</summary>
    public void GotoLevelState(int step)
    {
        if (AllLevelsData.Reverse().ElementAtOrDefault(step) is { } draft) UpdateCurrentLevel(draft);
    }

    /// <param name="id">The level's number in the list of levels. All steps get it, so that undo doesn't lose it.</param>
    public void MarkSaved(int id)
    {
        var steps = AllLevelsData.Reverse().Append(Draft).Select(step => step with { Listing = step.Listing with { Id = id } }).ToList();
        AllLevelsData.Clear();
        foreach (var step in steps[..^1]) AllLevelsData.Push(step);
        Draft = steps[^1];
        saved = steps[^1];
        stroke = null;
    }

    /// <summary>Takes over another level's shape. Trying several shapes in a row starts from the original squares each time.</summary>
    public void ReplaceSquaresShapeInCurrentLevel(CandyLevelData other)
    {
        var original = OriginalSquares is { } tried && tried.Shaped == CurrentLevel ? tried.Original : CurrentLevel;
        var board = new CandyBoard(original.Copy());
        board.TakeShape(other);
        board.RemoveOrphans();
        board.AddMissingSpawners(original);
        UpdateCurrentLevel(Draft with { Level = board.Level });
        OriginalSquares = (original, CurrentLevel);
    }
}
