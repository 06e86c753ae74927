using Dornapel.Game.Foundation;

namespace Dornapel.Game.PlayerData;

/// <summary>The properties of one kind of booster.</summary>
/// <param name="Price">The price of a pack, in coins.</param>
/// <param name="UnlockLevel">The level from which the player can have it. Before that it is shown locked.</param>
/// <param name="FreeLevel">The level that introduces it, and in which it is free.</param>
/// <param name="UnlockFlag">The key that is set to 1 once it was introduced.</param>
/// <param name="Lesson">The tutorial that shows how it is used.</param>
/// <param name="Claim">Names the key that is set to 1 once the player was given the first boosters of this kind.</param>
public sealed record Booster(
    Match3BoosterType Type, RewardTypes Reward, int Price, int UnlockLevel, int FreeLevel, string UnlockFlag,
    TutorialDataType Lesson = TutorialDataType.None, TutorialDataType Claim = TutorialDataType.None)
{
    public static readonly IReadOnlyList<Booster> All =
    [
        new(Match3BoosterType.GasBurst, RewardTypes.GasBurst, Price: 200, Globalvariables.GasBurstUnlockLevel, FreeLevel: 20,
            DBKeys.IsGasBurstUnlockAvaible, TutorialDataType.BombBoosterTutorial, TutorialDataType.BombBoosterClaim),
        new(Match3BoosterType.CrossCutter, RewardTypes.CrossCutter, Price: 400, Globalvariables.CrossCutterUnlockLevel, FreeLevel: 18,
            DBKeys.IsCrossCutterUnlockAvaible, TutorialDataType.CrossBoosterTutorial, TutorialDataType.CrossBoosterClaim),
        new(Match3BoosterType.TNTAndKnife, RewardTypes.TNTAndKnife, Price: 100, Globalvariables.TNTAndKnifeUnlockLevel, FreeLevel: 6,
            DBKeys.IsBoosterUnlockTutorialAvalible),
        new(Match3BoosterType.FlyingWhisk, RewardTypes.FlyingWhisk, Price: 150, Globalvariables.FlyingWhiskUnlockLevel, FreeLevel: 6,
            DBKeys.IsBoosterUnlockTutorialAvalible),
        new(Match3BoosterType.MagicBowl, RewardTypes.MagicBowl, Price: 200, Globalvariables.MagicBowlUnlockLevel, FreeLevel: 6,
            DBKeys.IsBoosterUnlockTutorialAvalible),
        new(Match3BoosterType.TapBreaker, RewardTypes.TapBreaker, Price: 400, Globalvariables.TapBreakerUnlockLevel, FreeLevel: 10,
            DBKeys.IsTapBreakerUnlockAvaible, TutorialDataType.HammerTutorial, TutorialDataType.BoosterHammerClaim),
        new(Match3BoosterType.PowerGlove, RewardTypes.PowerGlove, Price: 100, Globalvariables.PowerGloveUnlockLevel, FreeLevel: 16,
            DBKeys.IsPowerGloveUnlockAvaible, TutorialDataType.MagicWandTutorial, TutorialDataType.BoosterMagicWandClaim),
    ];

    public static Booster? Of(Match3BoosterType type) => All.FirstOrDefault(booster => booster.Type == type);

    public static Booster? Of(RewardTypes reward) => All.FirstOrDefault(booster => booster.Reward == reward);
}
