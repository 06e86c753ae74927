using System.Globalization;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.DevTools.Analysis;

/// <summary>How one play of a level went.</summary>
/// <param name="Fingerprint">Of the last board: a play that is repeated with its seed gives the same.</param>
/// <param name="Note">What went wrong, if anything did.</param>
public sealed record Match3LevelCheckRunReport(
    ulong Seed, PlayResult PlayResult, bool IsMultipleBoard, int MovesPerformed, int MovesLeft, int GoalsLeft, IReadOnlyList<double> GoalShares,
    int PowerBoostsPerformed, IReadOnlyList<PowerUpUse> PowerBoostsUsed, int Fingerprint, string? Note)
{
    private static readonly (string Name, Func<PowerUpUse, bool> Counts)[] Uses =
    [
        ("MultiColorBoosterComboUsed", use => use.IsCombo && IsOf(use, DropItemType.MultiColorBooster)),
        ("MultiColorBoosterBombUsed", use => IsOf(use, DropItemType.MultiColorBooster) && IsOf(use, DropItemType.Bomb)),
        ("MultiColorBoosterRocketUsed", use => IsOf(use, DropItemType.MultiColorBooster) && IsRocket(use)),
        ("MultiColorBoosterPropellerUsed", use => IsOf(use, DropItemType.MultiColorBooster) && IsOf(use, DropItemType.Propeller)),
        ("MultiColorBoosterMultiColorBoosterUsed", use => use is { Type: DropItemType.MultiColorBooster, Partner: DropItemType.MultiColorBooster }),
        ("bomb", use => IsOf(use, DropItemType.Bomb)),
        ("Propeller", use => IsOf(use, DropItemType.Propeller)),
        ("Rocket", IsRocket),
    ];

    /// <summary>The names of the columns of a row, as <see cref="ToString"/> writes it.</summary>
    public static string GetResultString() => Row(
        ["PlayResult", "IsMultipleBoard", "MovesMade", "TargetPercentageA", "TargetPercentageB", "PowerUpsMade", "PowerupsUsed", .. Uses.Select(use => use.Name)]);

    public override string ToString() => Row(
    [
        PlayResult, IsMultipleBoard, MovesPerformed, ShareOf(0), ShareOf(1), PowerBoostsPerformed, PowerBoostsUsed.Count,
        .. Uses.Select(use => (object)PowerBoostsUsed.Count(use.Counts)),
    ]);

    private static string Row(IEnumerable<object?> cells) => string.Concat(cells.Select(cell => string.Create(CultureInfo.InvariantCulture, $"{cell};")));

    private double ShareOf(int goal) => goal < GoalShares.Count ? Math.Round(100 * GoalShares[goal], 1) : 0;

    private static bool IsOf(PowerUpUse use, DropItemType type) => use.Type == type || use.Partner == type;

    private static bool IsRocket(PowerUpUse use) => IsOf(use, DropItemType.RocketHorizontal) || IsOf(use, DropItemType.RocketVertical);
}
