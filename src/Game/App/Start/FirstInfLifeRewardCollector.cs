using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>The reward for whoever starts the game by its shortcut for rewards: the welcome gift, once in a lifetime.</summary>
public sealed class FirstInfLifeRewardCollector(GameRoot game)
{
    public const string FirstInfLifeRewardCollectKey = "FirstInfLifeReward";

    public Signal onRewardCollected { get; } = new(game.Log);

    public bool IsRewardCollected => game.SPrefs.HasKey(FirstInfLifeRewardCollectKey);

    /// <summary>False, and nothing happens, when it was collected before.</summary>
    /// <param name="grantWelcomeReward">Called inside the write that marks it.</param>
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
