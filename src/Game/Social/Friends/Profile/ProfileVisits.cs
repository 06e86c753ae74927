using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Friends;

/// <summary>The list of players who have looked at a profile. A visit changes nothing else in the record of the profile's owner.</summary>
public static class ProfileVisits
{
    private const int MaxVisitors = 100;

    /// <summary>Returns each visitor once, the earliest first, without the profile's owner.</summary>
    public static List<string> GetViewsUserList(LBUserDetail user) => [.. Ids(user.ViewedUsers).Distinct().Where(id => id != user.ID)];

    public static string AddViewedUser(string old, string viewer) =>
        Ids(old).Contains(viewer) ? old : string.Join(',', Ids(old).Append(viewer).TakeLast(MaxVisitors));

    public static async Task<bool> Visit(SocialData social, string id)
    {
        if (social.PlayerId is not { } me || me == id) return false;
        return await social.Change(async change =>
        {
            if (await change.Read(DocumentPaths.GetLBUserData(id)) is not { } record) return;
            var old = record.Text(nameof(LBUserDetail.ViewedUsers));
            var visitors = AddViewedUser(old, me);
            if (visitors != old) change.Update(record.Path, new() { [nameof(LBUserDetail.ViewedUsers)] = visitors });
        });
    }

    /// <summary>Empties the player's own list if it holds nothing but separators and the player's own id.</summary>
    public static async Task<bool> Tidy(SocialData social)
    {
        var user = social.CurrentUser.User;
        if (!IsUntidy(user)) return true;
        return await social.UserManager.ChangeUser(user.ID, latest =>
        {
            // The list may have changed meanwhile.
            if (!IsUntidy(latest)) return false;
            latest.ViewedUsers = "";
            return true;
        });

        static bool IsUntidy(LBUserDetail user) => user.ViewedUsers.Trim() != "" && GetViewsUserList(user).Count == 0;
    }

    private static string[] Ids(string text) => text.Split([',', ' '], StringSplitOptions.RemoveEmptyEntries);
}
