using Dornapel.Tests.Social;
using Dornapel.Game.Events.Competitive;
using Dornapel.Game.PlayerData;

namespace Dornapel.Tests.Events.Competitive;

public class StarTournamentTests
{
    [Fact]
    public void A_player_joins_the_first_group_with_room_and_is_in_one_at_a_time()
    {
        using var village = new Village { Cloud = new() };
        var ann = village.Enter("Ann", 30);
        var bob = village.Enter("Bob", 30);
        var staff = village.Enter("Staff", 30, staffKey: TestCloud.StaffKey);
        for (var i = 0; i < StarTournamentUsersManager.GroupSize; i++)
            village.Await(staff.Game.Cloud.Set($"{DocumentPaths.GetLBStartTournamentUsers(0)}/old{i}", new() { ["StarLeagueID"] = "0_5" }));
        StarTournamentUsersManager anns = new(ann), bobs = new(bob);
        var her = ann.CurrentUser.User;
        var him = bob.CurrentUser.User;

        Assert.Equal(4, village.Await(anns.AddStarTournamentUser(her, 4)));
        Assert.Equal(1, village.Await(anns.AddStarTournamentUser(her)));
        Assert.Equal(1, village.Await(bobs.AddStarTournamentUser(him)));
        him.StarTournamentScore = 9;
        Assert.True(village.Await(bobs.UpdateStarTournamentUser(him)));
        Assert.Equal(["Bob", "Ann"], village.Await(anns.FetchStarTournamentUserList(her))!.Select(user => user.DisplayName));
        Assert.Equal(52, village.Await(anns.GetStartTournamentUserCount()));

        Assert.True(village.Await(bobs.RemoveStarTournamentUser(him)));
        Assert.False(village.Await(bobs.FlusStarTournamentUserList(1)));
        Assert.True(village.Await(new StarTournamentUsersManager(staff).FlusAllStarTournamentUserList()));
        Assert.Equal((0, ""),
            (village.Await(anns.GetStartTournamentUserCount()), village.Await(bob.UserManager.FetchUser(her.ID)).Value!.StarLeagueID));
    }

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
        Assert.Equal(isMember,
            new StarTournamentUsersManager(village.Enter("Ann", 30, loads: false)).CheckIsNewStarLeagueMember(groupId, 3));
    }
}
