using Dornapel.Game.Social.Data;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>A player's name on one line: golden for who has the season's pass. It is only ever letters.</summary>
public sealed partial class UserNameTextUI : Label
{
    private static readonly TextPresetUI myNameTextPreset = new(Colour.Of("#2c6b14"));

    public bool isSetHighlight { get; private set; }

    private readonly Community community;
    private readonly TextPresetUI? plain;
    private string userID = "";

    /// <param name="plain">How it is written when it is not golden; without it in cocoa, and the player's own in green.</param>
    public UserNameTextUI(Community community, LBUserDetail user, float size = TypeSize.Body, TextPresetUI? plain = null)
        : base(community.Ui.Stage.Lettering, "", size)
    {
        this.community = community;
        this.plain = plain;
        Wraps = false;
        SmallestShare = 0.75f;
        Align = Align.Left;
        SetUserName(user.DisplayName, user.ID);
        community.Game.Vexo_GameDelegates.onUserDataChaged.Listen(Dress, Life);
        community.Game.Vexo_GameDelegates.onUserProfileChange.Listen(Dress, Life);
    }

    public void SetUserName(Words name, string id)
    {
        Words = name;
        userID = id;
        Dress();
    }

    private void Dress()
    {
        var social = community.Social;
        var isMine = userID == community.Social.PlayerId;
        isSetHighlight = social.AllUsers.GetUserDetail(userID)?.IsPurchasedRiveZura == true
            || (isMine && social.IsSeasonPassPurchased?.Invoke() == true);
        var usual = plain ?? (isMine ? myNameTextPreset : TextPresetUI.defaultTextPreset);
        (isSetHighlight ? TextPresetUI.passPurchasedHighlightTextPreset : usual).ApplyTextPreset(this);
    }
}
