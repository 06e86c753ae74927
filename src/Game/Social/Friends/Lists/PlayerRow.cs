/*
 * Lays out what the rows of players have in common, in one constructor. Subclasses pass a rank
 * node to it, or add their buttons to Inside afterwards, behind the level. The background, slogan
 * and online mark are read once from the user's data, so fresh details need a new row.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Friends;

/// <summary>A player's row: the picture, slogan and level, and whether the player is online. A press opens the profile.</summary>
public abstract class PlayerRow : Tile
{
    public LBUserDetail userDetail { get; }

    protected Playmates Playmates { get; }
    protected Ui Ui => Playmates.Ui;

    /// <param name="rank">Shown before the picture.</param>
    protected PlayerRow(Playmates playmates, LBUserDetail user, Node? rank = null) : base(
        playmates.Ui.Art[user.IsPurchasedRiveZura ? "ui/RowPremium" : "ui/Row"],
        new Row(Gap.Small - 4) { Padding = new(Gap.Small + 4, 0, Gap.Small, 4), Height = RankRow.RowHeight })
    {
        // Comes before the pictures are made, because Ui reads Playmates.
        Playmates = playmates;
        userDetail = user;
        FillsWidth = true;
        var profilePicture = new ProfilePictureController(playmates.Community, user, PlayerPieces.PictureSize) { IsSolid = false };
        var isOnline = playmates.Social.AllUsers.IsUserOnline(user.ID);
        profilePicture.Add(Ui.Picture(isOnline ? "people/Online" : "people/Offline", 36)).Anchor = new(0.9f);
        // A blank slogan gives null, which leaves only the name line in the column.
        var SloganText = user.UserBio.Trim() == "" ? null : Ui.OneLine(user.UserBio, TypeSize.Tiny + 2, Ink.Caramel);
        Inside.Put(
            rank, profilePicture,
            new Column(Gap.None, playmates.Community.NameLine(user), SloganText) { FillsWidth = true, Align = Align.Left },
            TopPlayers_LBUserDetail.Level(Ui, user));
        Pressed += () => playmates.Community.OpenProfile(user);
    }
}
