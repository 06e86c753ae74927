using Dornapel.Platform.Chance;

namespace Dornapel.Game.Board;

/// <summary>The items that one spawner makes, in their order.</summary>
public sealed class CandySpawnPatternModel
{
    public CandySpawnPatternEnumTypes Patterntype { get; }

    /// <summary>Whether items that the board is short of may come first.</summary>
    public bool IsImmediateSpawnAvailable { get; init; }

    /// <summary>Whether a machine over the square shows what the spawner makes.</summary>
    public bool IsGenerator { get; init; }

    public IReadOnlyList<CandySpawnPatternItem> PatternItems => items;

    /// <summary>The items of the pattern that can still come.</summary>
    public IEnumerable<CandySpawnPatternItem> RemainingItems => items.Skip(Patterntype == CandySpawnPatternEnumTypes.Once ? counter : 0);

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

    /// <summary>The item that <see cref="PopItem"/> will return.</summary>
    public CandySpawnPatternItem Next => items.Count == 0 ? CandySpawnPatternItem.RandomColour : items[counter];

    public CandySpawnPatternItem PopItem()
    {
        var item = Next;
        if (items.Count > 0) IncreaseCounter();
        return item;
    }

    private void IncreaseCounter()
    {
        counter++;
        if (counter < items.Count) return;
        if (Patterntype == CandySpawnPatternEnumTypes.Once) items.Clear();
        else CandyPatternResetCounter();
    }

    private void CandyPatternResetCounter()
    {
        counter = 0;
        if (Patterntype != CandySpawnPatternEnumTypes.Loop) dice.Shuffle(items);
    }
}
