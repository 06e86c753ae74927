using System.Text.Json;
using Dornapel.Game.Events.Season;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Online;

namespace Dornapel.Game.DevTools;

/// <summary>Collects figures from many players' saves, for staff.</summary>
public sealed class GetBoosterData(Cloud cloud, Vexo_VerirEduzData pass)
{
    /// <summary>The players whose saves could not be read. They are left out.</summary>
    public List<string> Unreadable { get; } = [];

    /// <summary>Returns the figures of those who played last, as JSON, or null if the players can't be listed.</summary>
    public async Task<string?> GetAllUserBoosterData(int maxDataToGet)
    {
        var players = await cloud.Find(new Query(DocumentPaths.GetLBDataPath).OrderByDescending("LastUpdateTime").Take(Query.MaxLimit));
        if (!players.IsThere) return null;
        var userSaveClass = new AllUserSaveFile([]);
        foreach (var player in players.Value)
        {
            // Test players have no saves, so the limit counts the saves and not the players.
            if (userSaveClass.allUserData.Count == maxDataToGet) break;
            var save = await cloud.Read(DocumentPaths.GetSavaUserDataDetails(player.Id));
            if (save.IsThere) userSaveClass.allUserData.Add(AfterUserDataFetch(save.Value, new(player)));
            else if (save.HasFailed) Unreadable.Add(player.Id);
        }
        return JsonSerializer.Serialize(userSaveClass);
    }

    /// <summary>Returns the figures of one player's save.</summary>
    public UserStatistic AfterUserDataFetch(Document save, LBUserDetail user)
    {
        var passKeys = save.Int(DBKeys.SeasonPassCollectedKeyCount);
        var coinsChest = new SeasonPassCoinsChest(pass, Math.Max(0, passKeys), IsBought: false,
            IsSeasonPassCoinsChestRewardCollected: false);
        return new(
            user.ID, user.DisplayName, save.Int(DBKeys.Level), save.Int(DBKeys.CoinsStorage), save.Int(DBKeys.BuildStorage), areaIndex: 0,
            save.Int(DBKeys.TapBreakerBoosterStorageKey), save.Int(DBKeys.CrossCutterBoosterStorageKey),
            save.Int(DBKeys.GasBurstBoosterStorageKey), save.Int(DBKeys.PowerGloveBoosterStorageKey),
            save.Int(DBKeys.TNTAndKnifeStorageKey), save.Int(DBKeys.FlyingWhiskStorageKey), save.Int(DBKeys.MagicBowlStorageKey),
            passKeys, save.Text(DBKeys.SeasonPassActiveID),
            save.Text(DBKeys.SeasonPassPurchaseIDs).Split('$', StringSplitOptions.RemoveEmptyEntries).Length,
            coinsChest.currentCoinsCount, save.Int(DBKeys.BoosterHarvestCompletedCount));
    }

    private sealed record AllUserSaveFile(List<UserStatistic> allUserData);
}
