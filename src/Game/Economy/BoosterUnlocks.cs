using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>Gives the player the first boosters of a kind with the level that unlocks it.</summary>
public sealed class BoosterUnlocks(MyDB db, SPrefs prefs, TutorialManager tutorials, Globalvariables variables)
{
    /// <summary>The lessons of these bring the one that they use up.</summary>
    private static readonly RewardTypes[] Lent = [RewardTypes.TapBreaker, RewardTypes.PowerGlove];

    /// <summary>Gives what has not been given yet. Ask before each level.</summary>
    public void CheckBoosterUnlocks()
    {
        foreach (var booster in Booster.All)
        {
            if (booster.Claim == TutorialDataType.None || !db.IsUnlocked(booster.Type)) continue;
            if (Lent.Contains(booster.Reward) && db.CurrentLevel == booster.UnlockLevel && !tutorials.IsTutorialComplete(booster.Lesson)
                && db.GetRewardData(booster.Reward) == 0) db.Grant(booster.Reward, 1);
            var claim = booster.Claim.ToString();
            if (prefs.GetInt(claim) == 1) continue;
            prefs.InOneWrite(() =>
            {
                db.Grant(booster.Reward, variables.FreeBoosterAmount);
                prefs.SetInt(claim, 1);
            });
        }
    }
}
