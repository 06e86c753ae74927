using System.Numerics;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>
/// A player's picture in its frame. A press opens the profile. Set <see cref="Control.IsSolid"/> to false in a row that handles presses
/// itself.
/// </summary>
public sealed class ProfilePictureController : BareButton
{
    public Sprite AvtarImgSprite { get; }

    public Sprite FrameImg { get; }

    /// <summary>The record of the player in the picture. Null for the player's own picture while they have no record.</summary>
    public LBUserDetail? userDetail { get; private set; }

    /// <summary>
    /// The address of the picture. Only the player's own account has one: the game never opens an address that a stranger has written.
    /// </summary>
    public string GetProfilePicLink { get; private set; } = "";

    private TeamModuleScriptable Lists => community.Social.teamModuleScriptable;

    private readonly Community community;
    private readonly Sprite LoaderObj;

    public ProfilePictureController(Community community, LBUserDetail user, float size)
        : this(community, new Vector2(size)) =>
        SetData(user);

    /// <summary>Shows the player's own picture, and follows every change of their profile.</summary>
    public ProfilePictureController(Community community, float size) : this(community, new Vector2(size))
    {
        var delegates = community.Game.Vexo_GameDelegates;
        foreach (var signal in new[] { delegates.onUserProfileChange, delegates.onUserDataChaged, delegates.onLogout })
            signal.Listen(SetData, Life);
        SetData();
    }

    // Creates the parts that all pictures have.
    private ProfilePictureController(Community community, Vector2 size) : base(community.Ui.Art)
    {
        this.community = community;
        Name = "Picture of a player";
        Size = size;
        var ui = community.Ui;
        // Centres the pictures, because a button's content is a little above the middle.
        var holder = Content.Add(new Node { Y = -Content.Y });
        AvtarImgSprite = holder.Add(ui.Picture("people/Avatar0", size.X));
        FrameImg = holder.Add(ui.Picture("people/Frame0", size.X));
        LoaderObj = holder.Add(ui.Picture("ui/Refresh", size.X * 0.45f));
        Pressed += OnButtonClick;
    }

    public void SetData(LBUserDetail user)
    {
        userDetail = user;
        Show(user.ID, user.AvtarPic, user.IsPurchasedRiveZura ? Lists.GoldenFrame : user.AvtarFrame,
            isMine: user.ID == community.Social.PlayerId);
    }

    public void OnButtonClick()
    {
        // OpenProfile tells the player if they are offline, and CanActOnline if they aren't signed in.
        if (community.Social.IsInReach && !community.CanActOnline()) return;
        community.OpenProfile(userDetail ?? community.Me);
    }

    // Reads the chosen avatar and frame from this device, because the player's record gets them later.
    private void SetData()
    {
        var prefs = community.Game.SPrefs;
        var me = community.Me;
        userDetail = me.ID == "" ? null : me;
        Show(me.ID, prefs.GetInt(DBKeys.AvtarKey, 1) % Lists.Avatars,
            me.IsPurchasedRiveZura ? Lists.GoldenFrame : prefs.GetInt(DBKeys.FrameKey), isMine: true);
    }

    private void Show(string id, int avatar, int frame, bool isMine)
    {
        var art = community.Ui.Art;
        AvtarImgSprite.Picture = art[Lists.AvtarSpritePic(Lists.FaceOf(id, avatar))];
        FrameImg.Picture = art[Lists.AvtarFrame(frame)];
        var showsAccountPicture = isMine && avatar == 0;
        var link = showsAccountPicture ? community.Pictures.OwnAddress : "";
        GetProfilePicLink = link;
        LoaderState(true);
        community.Pictures.LoadImageUsingTask(link, Life, picture =>
        {
            // By now, this node may show another player.
            if (link != GetProfilePicLink) return;
            AvtarImgSprite.Picture = picture ?? AvtarImgSprite.Picture;
            LoaderState(false);
        });
    }

    private void LoaderState(bool isShown) => LoaderObj.IsVisible = isShown;
}
