/*
 * Opens at once with the player's standing and a waiting sign, then loads the players after a
 * short pause. When the load has answered, Rank fills the list and is hooked to the community's
 * changes. The order comes from the community's global list; nothing is sorted here.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>The player's progress in the pass, and below it the players that the game has loaded, ranked by their level.</summary>
public sealed class Vexo_VerirEduzLeaderBoardPanel : Dialog
{
    /// <summary>
    /// The most rows in the list. The player's own row can come on top of these.
    /// </summary>
    public const int showOnlyUsers = 50;

    private const double SecondsBeforeLoading = 0.3;

    /// <summary>
    /// Empty until Rank has run for the first time.
    /// </summary>
    public IReadOnlyList<LBUserDetail> usersLeaderBoard { get; private set; } = [];

    public RankedList<LBUserDetail> Ranking { get; }

    private readonly Community community;

    public Vexo_VerirEduzLeaderBoardPanel(Community community, Vexo_VerirEduzController pass)
        : base(community.Ui, community.Ui.Texts["Pass/Ranking"], Theme.Purple, width: 1000)
    {
        this.community = community;
        Name = "SeasonPassLeaderboard";
        Content.Height = 1560;
        var own = pass.GetCurrentSeasonPassLBDetail();
        // A time of completion takes precedence over the level, so a finished pass isn't shown as
        // a stage.
        var standing = own.seasonPassCompleteTime is not null ? Texts["Pass/Completed"]
            : Texts["Pass/Standing", ("stage", own.seasonPassLevel), ("last", pass.seasonPassData.LastStep)];
        Ranking = new(Ui, Theme, SetData) { Chosen = AboutUserClick, Empty = StateView.Waiting(Ui) };
        Content.Put(new Row(Gap.Small, Ui.Picture(Vexo_VerirEduzController.KeyPicture, 80), Ui.Text(standing)), Ranking);
    }

    /// <summary>
    /// Both the pause and the load are bound to the panel's Life, so an answer that comes after
    /// closing doesn't touch it.
    /// </summary>
    protected override void Opened() => Clock.After(SecondsBeforeLoading, () =>
        community.Social.APIHandler.LoadUserAndTeamsIfNotLoaded().ThenWith(Life, Ui.Game.Log, isLoaded =>
        {
            // Set before Rank runs, so that an empty list gives the right reason: no players, or
            // no connection. Players are ranked after a failed load, too, if there are some.
            Ranking.Empty = isLoaded ? StateView.Empty(Ui, Texts["Pass/NoPlayers"]) : StateView.Offline(Ui);
            community.Follow(this, Rank);
        }), Life);

    private bool IsOwn(LBUserDetail user) => user.ID == community.Social.PlayerId;

    private void SetData(RankRow row, LBUserDetail user) =>
        TopPlayers_LBUserDetail.SetData(community, row, user, TopPlayers_LBUserDetail.Level(Ui, user));

    private void Rank()
    {
        var allUsers = community.Social.AllUsers.GetGlobalUsersList();
        usersLeaderBoard = [.. allUsers.Take(showOnlyUsers)];
        Ranking.Show(usersLeaderBoard, IsOwn);
        // No extra row if there is nobody to rank, or if the player is already among those shown.
        // With 120 players and the own one at index 73, the row below says rank 74.
        if (usersLeaderBoard.Count == 0 || usersLeaderBoard.Any(IsOwn)) return;
        // The rank is 0 (not known) if the player isn't in the list.
        Ranking.ShowOwnBelow(community.Me, rank: allUsers.FindIndex(IsOwn) + 1);
    }

    private void AboutUserClick(LBUserDetail user)
    {
        if (IsOwn(user)) Ui.Toast("Pass/ThisIsYou");
        else community.OpenProfile(user);
    }
}
