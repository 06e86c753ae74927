using Dornapel.Platform.Chance;

namespace Dornapel.Game.Board;

/// <summary>What one spawner makes next, and after that.</summary>
public sealed class CandySpawnPatternModel
{
    public CandySpawnPatternEnumTypes Patterntype { get; }

    /// <summary>Things of which the board is short may come first.</summary>
    public bool IsImmediateSpawnAvailable { get; init; }

    /// <summary>A machine over the square shows what it makes.</summary>
    public bool IsGenerator { get; init; }

    public IReadOnlyList<CandySpawnPatternItem> PatternItems => items;

    /// <summary>All that it can still make of its own.</summary>
    public IEnumerable<CandySpawnPatternItem> ToCome => items.Skip(Patterntype == CandySpawnPatternEnumTypes.Once ? counter : 0);

    private readonly List<CandySpawnPatternItem> items;
    private readonly Dice dice;
    private int counter;

    public CandySpawnPatternModel(CandySpawnPatternEnumTypes type, IEnumerable<CandySpawnPatternItem> items, Dice dice)
    {
        Patterntype = type;
        this.items = [.. items];
        this.dice = dice;
        if (type == CandySpawnPatternEnumTypes.ShuffleFirst) dice.Shuffle(this.items);
    }

    /// <summary>What <see cref="PopItem"/> will give.</summary>
    public CandySpawnPatternItem Next => items.Count == 0 ? CandySpawnPatternItem.RandomColour : items[counter];

    public CandySpawnPatternItem PopItem()
    {
        var item = Next;
        if (items.Count > 0) IncreaseCounter();
        return item;
    }

    private void IncreaseCounter()
    {
        if (++counter < items.Count) return;
        if (Patterntype == CandySpawnPatternEnumTypes.Once) items.Clear();
        else CandyPatternResetCounter();
    }

    private void CandyPatternResetCounter()
    {
        counter = 0;
        if (Patterntype != CandySpawnPatternEnumTypes.Loop) dice.Shuffle(items);
    }
}
