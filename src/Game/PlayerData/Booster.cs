using Dornapel.Game.Foundation;

namespace Dornapel.Game.PlayerData;

/// <summary>What the game asks about a kind of booster.</summary>
/// <param name="UnlockLevel">The level from which the player can use it.</param>
/// <param name="FreeLevel">The one level at which it is shown and given free.</param>
/// <param name="UnlockFlag">Stored under this key: 1 once it was shown.</param>
public sealed record Booster(Match3BoosterType Type, RewardTypes Reward, int UnlockLevel, int FreeLevel, string UnlockFlag)
{
    public static readonly IReadOnlyList<Booster> All =
    [
        new(Match3BoosterType.GasBurst, RewardTypes.GasBurst, Globalvariables.GasBurstUnlockLevel, 20, DBKeys.IsGasBurstUnlockAvaible),
        new(Match3BoosterType.CrossCutter, RewardTypes.CrossCutter, Globalvariables.CrossCutterUnlockLevel, 18, DBKeys.IsCrossCutterUnlockAvaible),
        new(Match3BoosterType.TNTAndKnife, RewardTypes.TNTAndKnife, Globalvariables.TNTAndKnifeUnlockLevel, 6, DBKeys.IsBoosterUnlockTutorialAvalible),
        new(Match3BoosterType.FlyingWhisk, RewardTypes.FlyingWhisk, Globalvariables.FlyingWhiskUnlockLevel, 6, DBKeys.IsBoosterUnlockTutorialAvalible),
        new(Match3BoosterType.MagicBowl, RewardTypes.MagicBowl, Globalvariables.MagicBowlUnlockLevel, 6, DBKeys.IsBoosterUnlockTutorialAvalible),
        new(Match3BoosterType.TapBreaker, RewardTypes.TapBreaker, Globalvariables.TapBreakerUnlockLevel, 10, DBKeys.IsTapBreakerUnlockAvaible),
        new(Match3BoosterType.PowerGlove, RewardTypes.PowerGlove, Globalvariables.PowerGloveUnlockLevel, 16, DBKeys.IsPowerGloveUnlockAvaible),
    ];

    public static Booster? Of(Match3BoosterType type) => All.FirstOrDefault(booster => booster.Type == type);

    public static Booster? Of(RewardTypes reward) => All.FirstOrDefault(booster => booster.Reward == reward);
}
