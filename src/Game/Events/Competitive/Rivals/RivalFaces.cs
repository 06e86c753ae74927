using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.Competitive;

/// <summary>Between the rows of a table and the records of players.</summary>
public static class RivalFaces
{
    /// <summary>Gives a row the name and the pictures that the player has now. Without a name he is "You" wherever he is shown.</summary>
    public static T AsPlayer<T>(this T row, SPrefs prefs) where T : IBotData
    {
        row.DisplayName = prefs.GetString(DBKeys.Login_UserName);
        row.Avtar = prefs.GetInt(DBKeys.AvtarKey, 1);
        row.Frame = prefs.GetInt(DBKeys.FrameKey);
        return row;
    }

    extension(Community community)
    {
        /// <summary>The player's own record once he has one; for everybody else one that is made from the row.</summary>
        public LBUserDetail GetUser(IBotData row, bool isPlayer) => isPlayer && community.Social.CurrentUser.IsCurrentUserLoaded
            ? community.Me
            : new() { ID = row.UserID, DisplayName = community.NameOf(row), AvtarPic = row.Avtar, AvtarFrame = row.Frame };

        public string NameOf(IBotData row) => string.IsNullOrWhiteSpace(row.DisplayName) ? community.Ui.Texts["You"] : row.DisplayName;

        /// <summary>A picture that takes no press.</summary>
        public ProfilePictureController FaceOf(IBotData row, bool isPlayer, float size) =>
            new(community, community.GetUser(row, isPlayer), size) { IsSolid = false, IsEnabled = false };

        /// <summary>A picture that answers a press with <c>AboutUserClick</c>.</summary>
        public BareButton FaceButton(IBotData row, bool isPlayer, float size)
        {
            var button = new BareButton(community.Ui.Art) { Name = $"Picture of {community.NameOf(row)}", Size = new(size) };
            button.Content.Add(community.FaceOf(row, isPlayer, size));
            button.Pressed += () => community.AboutUserClick(isPlayer);
            return button;
        }

        /// <summary>Only a player who is signed in has a profile to open. Offline, that is said instead.</summary>
        public void AboutUserClick(bool isPlayer)
        {
            if (community.Game.GameUtilities.IsInternetOff) community.Ui.ShowNoInternet();
            else if (isPlayer && community.Social.CurrentUser.IsCurrentUserLoaded) community.OpenProfile(community.Me);
        }
    }
}
