/*
 * Shows a player's name and chooses its colours again when the name is set or a signal reports
 * changed user data or a changed profile. The golden look comes first, then the caller's plain
 * look, then green for the player's own name and cocoa for others. The signals are bound to the
 * label's life.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>A player's name on one line, golden for owners of the season pass.</summary>
public sealed partial class UserNameTextUI : Label
{
    private static readonly TextPresetUI myNameTextPreset = new(Colour.Of("#2c6b14"));

    public bool isSetHighlight { get; private set; }

    private readonly Community community;
    private readonly TextPresetUI? plain;
    /// <summary>
    /// Kept because UpdateColours looks the record up again by this id at each signal.
    /// </summary>
    private string userID = "";

    /// <param name="plain">The look while the name isn't golden. By default it is cocoa, and green for the player's own name.</param>
    public UserNameTextUI(Community community, LBUserDetail user, float size = TypeSize.Body, TextPresetUI? plain = null)
        : base(community.Ui.Stage.Lettering, "", size)
    {
        this.community = community;
        this.plain = plain;
        Wraps = false;
        MinFontScale = 0.75f;
        Align = Align.Left;
        SetUserName(user.DisplayName, user.ID);
        community.Game.Vexo_GameDelegates.onUserDataChaged.Listen(UpdateColours, Life);
        community.Game.Vexo_GameDelegates.onUserProfileChange.Listen(UpdateColours, Life);
    }

    public void SetUserName(Words name, string id)
    {
        Words = name;
        userID = id;
        UpdateColours();
    }

    private void UpdateColours()
    {
        var social = community.Social;
        var isMine = userID == social.PlayerId;
        // A missing record counts as no pass. For the player's own name, the local check of the
        // pass is enough, even if the record doesn't show it yet.
        isSetHighlight = social.AllUsers.GetUserDetail(userID)?.IsPurchasedRiveZura == true
            || (isMine && social.IsSeasonPassPurchased?.Invoke() == true);
        var usual = plain ?? (isMine ? myNameTextPreset : TextPresetUI.defaultTextPreset);
        (isSetHighlight ? TextPresetUI.passPurchasedHighlightTextPreset : usual).ApplyTextPreset(this);
    }
}
