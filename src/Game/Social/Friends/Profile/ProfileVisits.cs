using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Friends;

/// <summary>Who has looked at a profile. A visit changes that one field of the fresh record, and nothing else of the player's.</summary>
public static class ProfileVisits
{
    private const int MostVisitors = 100;

    /// <summary>Each once, the earliest first, and never the player himself.</summary>
    public static List<string> GetViewsUserList(LBUserDetail user) => [.. Ids(user.ViewedUsers).Distinct().Where(id => id != user.ID)];

    public static string AddViewedUser(string old, string viewer) =>
        Ids(old).Contains(viewer) ? old : string.Join(',', Ids(old).Append(viewer).TakeLast(MostVisitors));

    public static async Task<bool> Visit(SocialData social, string id) => social.PlayerId is { } me && me != id
        && await social.Change(async change =>
        {
            if (await change.Read(DocumentPaths.GetLBUserData(id)) is not { } record) return;
            var old = record.Text(nameof(LBUserDetail.ViewedUsers));
            if (AddViewedUser(old, me) is var now && now != old)
                change.Update(record.Path, new() { [nameof(LBUserDetail.ViewedUsers)] = now });
        });

    /// <summary>Empties the player's own list where it names nobody.</summary>
    public static async Task<bool> Tidy(SocialData social)
    {
        return !IsUntidy(social.CurrentUser.User) || await social.UserManager.ChangeUser(social.CurrentUser.User.ID, me =>
        {
            var isUntidy = IsUntidy(me);
            me.ViewedUsers = "";
            return isUntidy;
        });

        static bool IsUntidy(LBUserDetail user) => user.ViewedUsers.Trim() != "" && GetViewsUserList(user).Count == 0;
    }

    private static string[] Ids(string text) => text.Split([',', ' '], StringSplitOptions.RemoveEmptyEntries);
}
