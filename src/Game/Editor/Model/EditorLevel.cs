using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Editor;

/// <summary>The level that is being edited, and all that it has been since it was opened.</summary>
public sealed class EditorLevel(LevelDraft opened, bool isSaved = true)
{
    public LevelDraft Draft { get; private set; } = opened;

    /// <summary>To be read only: <see cref="Edit"/> changes it.</summary>
    public CandyLevelData CurrentLevel => Draft.Level;

    public bool IsSaved => Draft == saved;

    public bool CanUndo => AllLevelsData.Count > 0;

    /// <summary>How many can be undone.</summary>
    public int Steps => AllLevelsData.Count;

    private readonly Stack<LevelDraft> AllLevelsData = [];
    private LevelDraft? saved = isSaved ? opened : null;
    private object? stroke;
    private (CandyLevelData Original, CandyLevelData Shaped)? OriginalSquares;

    /// <summary>Makes a change on a copy, which counts only if nothing of it is refused.</summary>
    /// <param name="stroke">Edits that follow each other with the same one are undone together.</param>
    public Refusal? Edit(Action<CandyBoard> change, object? stroke = null)
    {
        var board = new CandyBoard(CurrentLevel.Copy());
        change(board);
        if (board.Refusal is not null) return board.Refusal;
        board.Tidy();
        board.Feed(CurrentLevel);

        // A step costs no more memory than the squares that it changes.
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
        if (next.IsSameAs(AllLevelsData.Peek())) UndoApply();
    }

    /// <returns>False when the level is as it was opened.</returns>
    public bool UndoApply()
    {
        if (!AllLevelsData.TryPop(out var draft)) return false;
        Draft = draft;
        stroke = null;
        return true;
    }

    /// <summary>The level as it was after so many steps; 0: as it was opened. That is a step itself, so nothing is lost by it.</summary>
    public void GotoLevelState(int step)
    {
        if (AllLevelsData.Reverse().ElementAtOrDefault(step) is { } draft) UpdateCurrentLevel(draft);
    }

    /// <param name="id">Its number in the list of levels: a new one has it from now on, however much is undone.</param>
    public void MarkSaved(int id)
    {
        var steps = AllLevelsData.Reverse().Append(Draft).Select(step => step with { Listing = step.Listing with { Id = id } }).ToList();
        AllLevelsData.Clear();
        foreach (var step in steps[..^1]) AllLevelsData.Push(step);
        Draft = steps[^1];
        saved = steps[^1];
        stroke = null;
    }

    /// <summary>Whoever tries one shape after another begins each time with the level's own squares.</summary>
    public void ReplaceSquaresShapeInCurrentLevel(CandyLevelData other)
    {
        var original = OriginalSquares is var (before, after) && after == CurrentLevel ? before : CurrentLevel;
        var board = new CandyBoard(original.Copy());
        board.TakeShape(other);
        board.Tidy();
        board.Feed(original);
        UpdateCurrentLevel(Draft with { Level = board.Level });
        OriginalSquares = (original, CurrentLevel);
    }
}
