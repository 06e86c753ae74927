using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>The shared document with the last winner of the wheel's jackpot.</summary>
public sealed class SpinWheelJackpot(SocialData social)
{
    /// <summary>Stores the player as the last winner.</summary>
    public async Task<bool> AddSpinJackPotUser()
    {
        if (social.PlayerId is null || !social.IsInReach) return false;
        if (!social.CurrentUser.IsCurrentUserLoaded)
        {
            var isLoaded = await social.UserManager.CreateOrUpdateCurrentUserDetails();
            if (!isLoaded) return false;
        }
        var user = social.CurrentUser.User;
        var status = await social.Cloud.Set(DocumentPaths.GetSpinJackpotUserRoot, new()
        {
            ["Time"] = social.Game.Calendar.Now.Ticks,
            ["UserId"] = user.ID,
            ["DisplayName"] = user.DisplayName,
            ["AvtarPic"] = user.AvtarPic,
            ["AvtarFrame"] = user.AvtarFrame,
        });
        return status == CloudStatus.Done;
    }

    /// <summary>Reads the winner, and the time in ticks. Null when nobody has won yet or the cloud can't be reached.</summary>
    public async Task<(LBUserDetail User, long Time)?> GetSpinJackPotUser()
    {
        if (!social.IsInReach) return null;
        var answer = await social.Cloud.Read(DocumentPaths.GetSpinJackpotUserRoot);
        if (answer.Value is not { } winner) return null;
        var user = new LBUserDetail
        {
            ID = winner.Text("UserId"),
            DisplayName = winner.Text("DisplayName"),
            AvtarPic = winner.Int("AvtarPic"),
            AvtarFrame = winner.Int("AvtarFrame"),
        };
        return (user, winner.Long("Time"));
    }
}
