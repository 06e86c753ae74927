/*
 * Keeps the running counts of one play by subscribing to the level's events in the constructor.
 * Each event leads to a Save method that raises a number or an entry in a dictionary. Extra moves
 * have no such event here, so SaveExtraMovePurchase must be called for them. Events raised before
 * the object exists are not counted, and the play time also starts with it.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using static Dornapel.Game.Board.DropItemType;

namespace Dornapel.Game.Levels;

/// <summary>Counts what happens in a play, for the statistics.</summary>
public sealed partial class Match3LogManager
{
    /// <summary>The number of special sweets that spawners made.</summary>
    public int GetMadePowerupAmount { get; private set; }

    /// <summary>How often the player bought moves or was given some.</summary>
    public int GetExtraMovePurchaseAmount { get; private set; }

    private readonly Dictionary<DropItemType, int> m_usedPoweredUpAmountList = [];
    private readonly Dictionary<Match3BoosterType, int> m_usedBoosterAmountList = [];
    /// <summary>
    /// Keyed by the sweet that the rainbow was combined with, not by the rainbow itself.
    /// </summary>
    private readonly Dictionary<DropItemType, int> rainbowPartners = [];
    private readonly Level level;
    private readonly double levelStartTime;
    private int m_shuffleAmount;
    private int m_usedComboAmount;

    public Match3LogManager(Level level)
    {
        this.level = level;
        levelStartTime = level.Clock.Now;
        level.Events.Shuffled += SaveShuffle;
        level.Events.PowerUpSpawned += SaveCreatedPowerUp;
        level.Events.BoosterUsed += SaveBoosterUse;
        level.Events.PowerUpUsed += SavePowerUpUse;
    }

    public void SaveExtraMovePurchase() => GetExtraMovePurchaseAmount++;

    private void SaveShuffle() => m_shuffleAmount++;

    private void SaveCreatedPowerUp(DropItemType _) => GetMadePowerupAmount++;

    private void SaveBoosterUse(Match3BoosterType type) => Count(m_usedBoosterAmountList, type);

    private void SavePowerUpUse(PowerUpUse use)
    {
        // Leaving here keeps a combination from counting more than its own two sweets.
        if (use.IsCreatedByCombo) return;
        Count(m_usedPoweredUpAmountList, use.Type);
        if (use.IsCombo) SaveComboUse(use);
    }

    private void SaveComboUse(PowerUpUse use)
    {
        m_usedComboAmount++;
        Count(m_usedPoweredUpAmountList, use.Partner);
        // The rainbow can be on either side. The else makes a pair of two rainbows count once, not
        // twice.
        if (use.Type == MultiColorBooster) SaveMultiColorBoosterUse(use.Partner);
        else if (use.Partner == MultiColorBooster) SaveMultiColorBoosterUse(use.Type);
    }

    private void SaveMultiColorBoosterUse(DropItemType partner) => Count(rainbowPartners, partner);

    /// <summary>
    /// A kind that is not in the dictionary yet starts from 0, so its first use stores 1.
    /// </summary>
    private static void Count<TKind>(Dictionary<TKind, int> counts, TKind kind) where TKind : notnull =>
        counts[kind] = counts.GetValueOrDefault(kind) + 1;
}
