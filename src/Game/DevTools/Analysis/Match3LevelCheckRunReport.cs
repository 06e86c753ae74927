/*
 * Holds the outcome of one play and turns it into a row of a semicolon-separated table. The
 * properties are computed from GoalShares and PowerBoostsUsed at each read, through the small
 * predicates at the end. GetResultString and ToString list their cells by hand in the same order,
 * so a column must be added, moved or removed in both.
 */
using System.Globalization;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.DevTools.Analysis;

/// <summary>The result of one play of a level.</summary>
/// <param name="Fingerprint">A hash of the final board. A play repeated with the same seed has the same hash.</param>
/// <param name="Note">A description of the fault, if there was one.</param>
public sealed record Match3LevelCheckRunReport(
    ulong Seed, PlayResult PlayResult, bool IsMultipleBoard, int MovesPerformed, int MovesLeft, int GoalsLeft,
    IReadOnlyList<double> GoalShares, int PowerBoostsMade, IReadOnlyList<PowerUpUse> PowerBoostsUsed, int Fingerprint, string? Note)
{
    public double targetPercentageW => ShareOf(goal: 0);

    public double targetPercentageX => ShareOf(goal: 1);

    /// <summary>
    /// The counts overlap: a combo of a MultiColorBooster and a bomb adds 1 here, 1 to
    /// MultiColorBoosterBombUsed and 1 to bombUsed.
    /// </summary>
    public int MultiColorBoosterComboUsed => PowerBoostsUsed.Count(use => use.IsCombo && IsRainbow(use));

    public int MultiColorBoosterBombUsed => PowerBoostsUsed.Count(use => IsRainbow(use) && IsOf(use, DropItemType.Bomb));

    public int MultiColorBoosterRocketUsed => PowerBoostsUsed.Count(use => IsRainbow(use) && IsRocket(use));

    public int MultiColorBoosterPropellerUsed => PowerBoostsUsed.Count(use => IsRainbow(use) && IsOf(use, DropItemType.Propeller));

    /// <summary>
    /// IsRainbow accepts a match on either side, so equal sides mean that both are a
    /// MultiColorBooster.
    /// </summary>
    public int MultiColorBoosterMultiColorBoosterUsed => PowerBoostsUsed.Count(use => IsRainbow(use) && use.Type == use.Partner);

    public int bombUsed => PowerBoostsUsed.Count(use => IsOf(use, DropItemType.Bomb));

    /// <summary>
    /// A horizontal rocket paired with a vertical one counts once, as one use.
    /// </summary>
    public int RocketUsed => PowerBoostsUsed.Count(IsRocket);

    public int PropellerUsed => PowerBoostsUsed.Count(use => IsOf(use, DropItemType.Propeller));

    /// <summary>The header for the rows that <see cref="ToString"/> writes.</summary>
    public static string GetResultString() => Row(
        "PlayResult", "IsMultipleBoard", "MovesMade", "TargetPercentageA", "TargetPercentageB", "PowerUpsMade", "PowerupsUsed",
        "MultiColorBoosterComboUsed", "MultiColorBoosterBombUsed", "MultiColorBoosterRocketUsed", "MultiColorBoosterPropellerUsed",
        "MultiColorBoosterMultiColorBoosterUsed", "bomb", "Propeller", "Rocket");

    public override string ToString() => Row(
        PlayResult, IsMultipleBoard, MovesPerformed, targetPercentageW, targetPercentageX, PowerBoostsMade, PowerBoostsUsed.Count,
        MultiColorBoosterComboUsed, MultiColorBoosterBombUsed, MultiColorBoosterRocketUsed, MultiColorBoosterPropellerUsed,
        MultiColorBoosterMultiColorBoosterUsed, bombUsed, PropellerUsed, RocketUsed);

    /// <summary>
    /// Puts a semicolon after each cell, the last one included. The invariant culture writes 45.7
    /// with a point whatever the device's language.
    /// </summary>
    private static string Row(params object[] cells) =>
        string.Concat(cells.Select(cell => string.Create(CultureInfo.InvariantCulture, $"{cell};")));

    /// <summary>
    /// Turns a share into per cent with one decimal, so 0.4567 gives 45.7. A goal that the level
    /// doesn't have gives 0.
    /// </summary>
    private double ShareOf(int goal) => goal < GoalShares.Count ? Math.Round(100 * GoalShares[goal], 1) : 0;

    private static bool IsOf(PowerUpUse use, DropItemType type) => use.Type == type || use.Partner == type;

    private static bool IsRainbow(PowerUpUse use) => IsOf(use, DropItemType.MultiColorBooster);

    private static bool IsRocket(PowerUpUse use) => IsOf(use, DropItemType.RocketHorizontal) || IsOf(use, DropItemType.RocketVertical);
}
