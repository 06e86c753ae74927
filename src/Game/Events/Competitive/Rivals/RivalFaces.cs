using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.Competitive;

/// <summary>Names and pictures for the rows of a table.</summary>
public static class RivalFaces
{
    /// <summary>Gives a row the player's current name and pictures.</summary>
    public static T AsPlayer<T>(this T row, SPrefs prefs) where T : IBotData
    {
        row.DisplayName = prefs.GetString(DBKeys.Login_UserName);
        row.Avtar = prefs.GetInt(DBKeys.AvtarKey, 1);
        row.Frame = prefs.GetInt(DBKeys.FrameKey);
        return row;
    }

    extension(Community community)
    {
        /// <summary>Returns the player's own record if it is loaded, or else a record made from the row.</summary>
        public LBUserDetail GetUser(IBotData row, bool isPlayer) => isPlayer && community.Social.CurrentUser.IsCurrentUserLoaded
            ? community.Me
            : new() { ID = row.UserID, DisplayName = community.NameOf(row), AvtarPic = row.Avtar, AvtarFrame = row.Frame };

        /// <summary>The name in a row, or "You" if it is empty.</summary>
        public string NameOf(IBotData row) => string.IsNullOrWhiteSpace(row.DisplayName) ? community.Ui.Texts["You"] : row.DisplayName;

        /// <summary>A picture that can't be pressed.</summary>
        public ProfilePictureController FaceOf(IBotData row, bool isPlayer, float size) =>
            new(community, community.GetUser(row, isPlayer), size) { IsSolid = false, IsEnabled = false };

        /// <summary>A picture that calls <c>AboutUserClick</c> when pressed.</summary>
        public BareButton FaceButton(IBotData row, bool isPlayer, float size)
        {
            var button = new BareButton(community.Ui.Art) { Name = $"Picture of {community.NameOf(row)}", Size = new(size) };
            button.Content.Add(community.FaceOf(row, isPlayer, size));
            button.Pressed += () => community.AboutUserClick(isPlayer);
            return button;
        }

        /// <summary>Opens the player's own profile if they are signed in. Rivals have none. Offline, only a notice opens.</summary>
        public void AboutUserClick(bool isPlayer)
        {
            if (community.Game.GameUtilities.IsInternetOff) community.Ui.ShowNoInternet();
            else if (isPlayer && community.Social.CurrentUser.IsCurrentUserLoaded) community.OpenProfile(community.Me);
        }
    }
}
