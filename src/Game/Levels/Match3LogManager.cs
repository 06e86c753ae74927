using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Levels;

/// <summary>What happened in a play, in numbers.</summary>
public sealed partial class Match3LogManager
{
    public int Shuffles { get; private set; }

    public int CreatedPowerUps { get; private set; }

    public int UsedCombos { get; private set; }

    /// <summary>How often moves were bought or given.</summary>
    public int ExtraMoves { get; private set; }

    /// <summary>Game time since the play began.</summary>
    public double GetLevelPlayTime => level.Clock.Now - start;

    /// <summary>Special sweets that went off, by kind.</summary>
    public IReadOnlyDictionary<DropItemType, int> UsedPowerUps => powerUps;

    private readonly Dictionary<DropItemType, int> powerUps = [];
    private readonly Dictionary<DropItemType, int> rainbowPartners = [];
    private readonly Dictionary<Match3BoosterType, int> boosters = [];
    private readonly Level level;
    private readonly double start;

    public Match3LogManager(Level level)
    {
        this.level = level;
        start = level.Clock.Now;
        level.Events.Shuffled += () => Shuffles++;
        level.Events.PowerUpSpawned += _ => CreatedPowerUps++;
        level.Events.BoosterUsed += type => Count(boosters, type);
        level.Events.PowerUpUsed += Save;
    }

    public int GetUsedBooster(Match3BoosterType type) => boosters.GetValueOrDefault(type);

    public int GetTotalUsedBoosterAmount => boosters.Values.Sum();

    /// <summary>How often a rainbow went off together with such a special sweet.</summary>
    public int GetUsedMultiColorBoosterCombos(DropItemType partner) => rainbowPartners.GetValueOrDefault(partner);

    public void SaveExtraMovePurchase() => ExtraMoves++;

    private void Save(PowerUpUse use)
    {
        if (use.IsCreatedByCombo) return;
        Count(powerUps, use.Type);
        if (!use.IsCombo) return;
        Count(powerUps, use.Partner);
        UsedCombos++;
        if (use.Type == DropItemType.MultiColorBooster) Count(rainbowPartners, use.Partner);
        else if (use.Partner == DropItemType.MultiColorBooster) Count(rainbowPartners, use.Type);
    }

    private static void Count<TKind>(Dictionary<TKind, int> counts, TKind kind) where TKind : notnull => counts[kind] = counts.GetValueOrDefault(kind) + 1;
}
