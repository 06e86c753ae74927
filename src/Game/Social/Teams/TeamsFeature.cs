using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Teams;

/// <summary>Finding, founding, leading and leaving a team, and the two pages of the home on which other players are met.</summary>
public sealed class TeamsFeature : IFeature
{
    /// <summary>Null when the game runs without other players.</summary>
    public Community? Community { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (app.Find<SocialDataFeature>() is not { } layer || app.Game.Figures.Read<TeamsData>() is not { } data) return;
        var community = Community = new(app, layer, data);
        if (!app.Game.SPrefs.HasKey(DBKeys.AvtarKey)) app.Game.SPrefs.SetInt(DBKeys.AvtarKey, 1);
        app.Sockets.Avatars.Add(size => new ProfilePictureController(community, size) { IsSolid = false });
        app.Sockets.Pages.Add(new(HomePage.Team, () => new CommunityPopupCotroller(community))
        {
            Badge = () => community.CommunityTabController.PanelTabs.Sum(tab => tab.Badge?.Invoke() ?? 0),
        });
        app.Ui.PopupManager.Lead(SelectPopup.ChatPopup, community.ChatButtonClick);
        app.Ui.PopupManager.Lead(SelectPopup.CreateTeamPopup, community.CreateButtonClick);
    }
}
