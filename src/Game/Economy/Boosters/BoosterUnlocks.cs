using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>Gives the player the first boosters of a kind at the level that unlocks it.</summary>
public sealed class BoosterUnlocks(GameRoot game)
{
    /// <summary>The boosters whose lesson uses one up. The player gets that one as an extra.</summary>
    private static readonly RewardTypes[] UsedInLesson = [RewardTypes.TapBreaker, RewardTypes.PowerGlove];

    /// <summary>Gives the player every unlocked booster that they haven't been given yet.</summary>
    public void CheckBoosterUnlocks()
    {
        foreach (var booster in Booster.All.Where(booster => booster.Claim != TutorialDataType.None && game.MyDB.IsUnlocked(booster.Type)))
        {
            if (UsedInLesson.Contains(booster.Reward)) CheckTutorialBoosterAdd(booster);
            CheckTutorialBoosterReward(booster);
        }
    }

    private void CheckTutorialBoosterAdd(Booster booster)
    {
        if (game.MyDB.CurrentLevel == booster.UnlockLevel && !game.TutorialManager.IsTutorialComplete(booster.Lesson)
            && game.MyDB.GetRewardData(booster.Reward) == 0) game.MyDB.Grant(booster.Reward, 1);
    }

    private void CheckTutorialBoosterReward(Booster booster) =>
        game.Rewards.ClaimOnce($"{booster.Claim}", [new(booster.Reward, game.Globalvariables.FreeBoosterAmount)]);
}
