/*
 * Checks the groups of the star tournament with several players who share one Village, where Await
 * runs each cloud call to its end. The first test is one long sequence: each step relies on the
 * groups that the steps before it left behind. The second needs no cloud data and only asks
 * whether a group id belongs to the current week.
 */
using Dornapel.Tests.Social;
using Dornapel.Game.Events.Competitive;
using Dornapel.Game.PlayerData;

namespace Dornapel.Tests.Events.Competitive;

public class StarTournamentTests
{
    [Fact]
    public void A_player_joins_the_first_group_with_room_and_is_in_one_at_a_time()
    {
        using var village = new Village();
        var ann = village.Enter("Ann", 30);
        var bob = village.Enter("Bob", 30);
        var staff = village.Enter("Staff", 30, staffKey: TestCloud.StaffKey);
        // Fills group 0 up to GroupSize through the staff account, so that the next join has to go
        // on to group 1.
        for (var i = 0; i < StarTournamentUsersManager.GroupSize; i++)
            village.Await(staff.Game.Cloud.Set($"{DocumentPaths.GetLBStartTournamentUsers(0)}/old{i}", new() { ["StarLeagueID"] = "0_5" }));
        StarTournamentUsersManager annsTournament = new(ann), bobsTournament = new(bob);
        var annsUser = ann.CurrentUser.User;
        var bobsUser = bob.CurrentUser.User;

        // Ann begins in group 4. Then both join the first group with room, which is group 1, because group 0 is full.
        Assert.Equal(4, village.Await(annsTournament.AddStarTournamentUser(annsUser, number: 4)));
        Assert.Equal(1, village.Await(annsTournament.AddStarTournamentUser(annsUser)));
        Assert.Equal(1, village.Await(bobsTournament.AddStarTournamentUser(bobsUser)));
        bobsUser.StarTournamentScore = 9;
        Assert.True(village.Await(bobsTournament.UpdateStarTournamentUser(bobsUser)));
        // Bob joined after Ann, so his 9 points are what puts him first.
        Assert.Equal(["Bob", "Ann"], village.Await(annsTournament.FetchStarTournamentUserList(annsUser))!.Select(user => user.DisplayName));
        // The full group 0 plus Ann and Bob. If Ann's entry in group 4 had stayed behind when she
        // moved, the count would be one higher.
        Assert.Equal(StarTournamentUsersManager.GroupSize + 2, village.Await(annsTournament.GetStartTournamentUserCount()));

        Assert.True(village.Await(bobsTournament.RemoveStarTournamentUser(bobsUser)));
        // A player's attempt to empty the group is refused while Ann is still in it. Only the
        // staff account succeeds below.
        var isEmptiedByPlayer = village.Await(bobsTournament.FlusStarTournamentUserList(1));
        Assert.False(isEmptiedByPlayer);
        var isEmptiedByStaff = village.Await(new StarTournamentUsersManager(staff).FlusAllStarTournamentUserList());
        Assert.True(isEmptiedByStaff);
        Assert.Equal(0, village.Await(annsTournament.GetStartTournamentUserCount()));
        // Emptying the groups also clears the group id in Ann's own user record, not just her
        // entry in the group.
        Assert.Equal("", village.Await(bob.UserManager.FetchUser(annsUser.ID)).Value!.StarLeagueID);
    }

    // Today is Monday, January 6, 2025. 1736596800 is noon on Saturday, January 11.
    [Theory]
    [InlineData("3_2025-01-05", true)]
    [InlineData("3_1736596800", true)]
    [InlineData("3_2025-01-04", false)]
    [InlineData("3_2024-01-06", false)]
    [InlineData("2_2025-01-06", false)]
    [InlineData("3_99999999999999999", false)]
    [InlineData("3", false)]
    public void A_week_runs_from_Sunday_to_Saturday(string groupId, bool isMember)
    {
        using var village = new Village();
        var tournament = new StarTournamentUsersManager(village.Enter("Ann", 30, loads: false));
        // An id is a group number, an underscore, and a date or a time in seconds. "2_2025-01-06"
        // fails only because of its number. A time that is too large, or none at all, gives false
        // and no exception.
        Assert.Equal(isMember, tournament.CheckIsNewStarLeagueMember(groupId, number: 3));
    }
}
