using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Home;

/// <summary>Finishes rooms: the next one becomes the current one, and the reward waits until it is collected.</summary>
public sealed partial class Episodes(GameRoot game, DecorationSaveSystem save, TaskManager tasks, EpisodeDataCollection data)
{
    /// <summary>The finished room of the current mode whose reward hasn't been paid yet.</summary>
    public AreaId? Pending
    {
        get
        {
            var number = game.SPrefs.GetInt(KeyOf(save.CurrentMode));
            return number > 0 ? new AreaId(save.CurrentMode, number) : null;
        }
    }

    public RewardList RewardsOf(AreaId area) => data.RewardsOf(area);

    /// <summary>Does nothing unless every task of the current room is done.</summary>
    public void FinishCurrentArea()
    {
        if (!tasks.IsCurrentAreaComplete) return;
        game.SPrefs.InOneWrite(() =>
        {
            // Only one reward can wait in each mode, so the reward of an earlier room is paid now.
            if (Pending is { } earlier) Claim(earlier);
            game.SPrefs.SetInt(KeyOf(save.CurrentMode), save.CurrentAreaId.Number);
            save.IncreaseArea();
        });
    }

    public Granted? Claim(AreaId area) => game.Rewards.Claim(
        RewardsOf(area),
        isDue: () => game.SPrefs.GetInt(KeyOf(area.Mode)) == area.Number,
        mark: () => game.SPrefs.DeleteKey(KeyOf(area.Mode)));

    /// <summary>The key that holds the number of the room whose reward waits.</summary>
    public static string KeyOf(CharType mode) => $"{mode}EpisodeRewardPending";
}
