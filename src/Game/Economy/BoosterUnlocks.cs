using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>Gives the player the first boosters of a kind with the level that unlocks it.</summary>
public sealed class BoosterUnlocks(GameRoot game)
{
    /// <summary>The lessons of these bring the one that they use up.</summary>
    private static readonly RewardTypes[] Lent = [RewardTypes.TapBreaker, RewardTypes.PowerGlove];

    /// <summary>Gives what has not been given yet. Ask before each level.</summary>
    public void CheckBoosterUnlocks()
    {
        foreach (var booster in Booster.All)
        {
            if (booster.Claim == TutorialDataType.None || !game.MyDB.IsUnlocked(booster.Type)) continue;
            if (Lent.Contains(booster.Reward) && game.MyDB.CurrentLevel == booster.UnlockLevel && !game.TutorialManager.IsTutorialComplete(booster.Lesson)
                && game.MyDB.GetRewardData(booster.Reward) == 0) game.MyDB.Grant(booster.Reward, 1);
            var claim = booster.Claim.ToString();
            if (game.SPrefs.GetInt(claim) == 1) continue;
            game.SPrefs.InOneWrite(() =>
            {
                game.MyDB.Grant(booster.Reward, game.Globalvariables.FreeBoosterAmount);
                game.SPrefs.SetInt(claim, 1);
            });
        }
    }
}
