using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>Pays the welcome gift, once ever, to a player who starts the game with the desktop's shortcut for rewards.</summary>
public sealed class FirstInfLifeRewardCollector(GameRoot game)
{
    public const string FirstInfLifeRewardCollectKey = "FirstInfLifeReward";

    public Signal onRewardCollected { get; } = new(game.Log);

    public bool IsRewardCollected => game.SPrefs.HasKey(FirstInfLifeRewardCollectKey);

    /// <summary>Collects the reward. Returns false, and does nothing, if it was collected before.</summary>
    /// <param name="grantWelcomeReward">Called inside the write that stores that the reward was collected.</param>
    public bool OnShowRewardCollection(Action grantWelcomeReward)
    {
        if (IsRewardCollected) return false;
        game.SPrefs.InOneWrite(() =>
        {
            grantWelcomeReward();
            game.SPrefs.SetInt(FirstInfLifeRewardCollectKey, 1);
        });
        onRewardCollected.Raise();
        return true;
    }
}
