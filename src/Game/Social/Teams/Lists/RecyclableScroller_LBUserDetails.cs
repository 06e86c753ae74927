using Dornapel.Game.App;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>The players with the highest levels, in the player's country or the world. Other rankings derive from this one.</summary>
public class RecyclableScroller_LBUserDetails(Community community, bool isLocal, Podium? podium = null)
    : RecyclableScroller<LBUserDetail>(community, podium)
{
    protected bool IsLocal => isLocal;

    protected AllUsers AllUsers => Community.Social.AllUsers;

    protected override List<LBUserDetail> Collect() => isLocal ? AllUsers.GetLocalUsersList() : AllUsers.GetGlobalUsersList();

    /// <summary>The number at the end of a player's row, with its caption.</summary>
    protected virtual Node Stat(LBUserDetail user) => TopPlayers_LBUserDetail.Level(Ui, user);

    /// <summary>The score that the podium shows for a player.</summary>
    protected virtual Words Score(LBUserDetail user) => Ui.Texts["Level/Number", user.ReachLevel];

    protected override bool IsOwn(LBUserDetail item) => item.ID == Community.Social.PlayerId;

    protected override void SetCell(RankRow row, LBUserDetail item) => TopPlayers_LBUserDetail.SetData(Community, row, item, Stat(item));

    protected override Podium.Winner AsWinner(LBUserDetail item) => new(
        size => new ProfilePictureController(Community, item, size) { IsSolid = false },
        item.DisplayName, Score(item), () => OnClick(item));

    protected override StateView NoRecordFound()
    {
        if (Community.Social.PlayerId is not null) return base.NoRecordFound();
        // Only signed-in players are ranked.
        return new(
            Ui, Ui.Picture("people/SignInBook", 440), Ui.Texts["Ranking/SignIn"],
            button: Ui.Button(Ui.Texts["Account/SignIn"], () => Community.App.Enter(Door.SignIn)));
    }

    protected override void OnClick(LBUserDetail item) => Community.OpenProfile(item);
}
