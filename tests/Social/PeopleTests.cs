/*
 * Plays whole games through scripted button presses and checks what their players see of each
 * other through one shared cloud. The tests get their games from Player, which connects a game to
 * the test's own TestCloud and signs it in. They then steer the games with Drive scripts, or use
 * Await for direct calls on the objects that FriendsOf finds. What one game changes reaches
 * another only through the cloud, so the scripts wait before they look. Records of players without
 * a running game are written through cloud.Staff.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Inbox;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Friends;
using Dornapel.Game.Social.Teams;

namespace Dornapel.Tests.Social;

/// <summary>Players who look for each other, help each other and edit their profiles, each in a whole game.</summary>
public sealed class PeopleTests : IDisposable
{
    /// <summary>
    /// Ends at home because several tests go on with a button such as Team or Profile without going
    /// home first.
    /// </summary>
    private const string SignIn = "home; press Settings; press SignIn; press Sign in; wait 1; try OK; try Play on; home; wait 1; home";

    /// <summary>
    /// Player adds each game here, which gives the next one its seed and lets Dispose end them all.
    /// </summary>
    private readonly List<DrivenGame> games = [];
    private readonly TestCloud cloud = new();

    public void Dispose() => games.ForEach(game => game.Dispose());

    [Fact]
    public void A_player_is_found_by_their_exact_name_among_thirty_longer_ones()
    {
        var bob = Player("Bob");
        // Taken from the clock of Bob's game, so that the records are twelve days old by the same
        // time that his game goes by.
        var beforeThisWeek = FriendsOf(bob).Social.Now - (long)TimeSpan.FromDays(12).TotalSeconds;
        for (var i = 0; i < 30; i++) Add($"{1000 + i}", $"Anna {i}", level: 10);
        // Without a search, Bob's game loads only players who were active this week, and the fifty of the highest levels.
        for (var i = 0; i < 60; i++) Add($"{3000 + i}", $"Player {i}", level: 28);
        // Ann was not active this week, and sixty players of level 28 are ahead of her level 3, so
        // only the search can bring her in. The thirty names that start with "Anna" match "ann" as
        // well, so she must also be put before them.
        Add("9001", "Ann", level: 3);
        Assert.Equal("Ann", Search(bob, "ann").First());

        void Add(string id, string name, int level) => cloud.Staff.Set(DocumentPaths.GetLBUserData(id), new LBUserDetail
        {
            ID = id,
            DisplayName = name,
            ReachLevel = level,
            Country = "Germany",
            LastUpdateTime = beforeThisWeek,
        }.ToDictionary());
    }

    [Fact]
    public void A_team_is_found_by_its_exact_name_among_sixty_longer_ones()
    {
        var bob = Player("Bob");
        // Without a search, Bob's game loads at most a hundred teams.
        for (var i = 0; i < 120; i++) Add($"{5_000_000 + i}", i < 60 ? $"Cakes {i}" : $"Team {i}");
        // All 121 teams have the same score and member count, so only the exact name can put this
        // one ahead of the sixty that start with "Cakes".
        Add("7000000", "Cake");
        bob.Drive("press Team; wait 1; press Join; wait 1; press Team search; type cake; key Enter; wait 2");
        Assert.Equal("Cake", FriendsOf(bob).Community.Finder.SearchTeam("cake")[0].TeamName);

        void Add(string id, string name) => cloud.Staff.Set(DocumentPaths.GetLBTeamData(id), new TeamDetail
        {
            TeamID = id,
            TeamName = name,
            Leader = "9001",
            TeamUserIDs = "9001",
            Member = 1,
            TeamScore = 3,
            Country = "Germany",
        }.ToDictionary());
    }

    [Fact]
    public void A_friend_is_found_by_their_exact_name()
    {
        var ann = Player("Ann");
        var bob = Player("Bob");
        Befriend(ann, bob);
        Assert.Contains("Bob", Search(ann, "Bob"));
    }

    [Fact]
    public void A_life_from_the_global_chat_is_accepted_once_across_all_devices()
    {
        // The shared key makes this game and the later desktop two devices of one account.
        var laptop = Player("Ann", accountKey: "the same on all devices");
        var bob = Player("Bob");
        laptop.Game.HeartRefillTimer.SetLifeAmount(1);
        laptop.Drive("press Team; wait 1; press Global chat; wait 1; press Ask for lives; wait 1");
        bob.Drive("press Team; wait 1; press Global chat; wait 1; press Help; wait 1");
        laptop.Drive("wait 1; press Inbox; wait 1; press Accept; wait 2; home; wait 1").Quit();

        var desktop = Player("Ann", accountKey: "the same on all devices").Drive("press Team; wait 1; press Global chat; wait 2");
        // The laptop has quit, so an empty inbox here shows that the accepted life is gone from
        // the cloud and not just from the laptop.
        Assert.Empty(desktop.App.Find<TeamChatFeature>()!.Inbox!.Lives);
    }

    [Fact]
    public void Text_typed_into_the_profile_survives_a_sign_in()
    {
        var ann = Player("Ann").Drive("press Profile; press Sign out; press Yes; wait 2; press Profile; wait 1");
        // The name is typed before the sign-in and in the same popup, which must stay open and
        // still show it afterwards instead of the stored "Ann".
        ann.Drive("press Your name; key Ctrl+A; type Annabel; press Avatar 0; wait 1; press Sign in; wait 1; try OK; try Play on; wait 2");
        ann.Expect(look => look.Open.Contains("EditProfilePopup") && look.Texts.Contains("Annabel"));
    }

    [Fact]
    public void Messages_arrive_with_their_angle_brackets()
    {
        var ann = Player("Ann");
        var bob = Player("Bob");
        // Both bracket pairs look like markup. If tags were stripped, "See you , ad" would arrive.
        ann.Drive("press Team; wait 1; press Global chat; wait 1; press Message; type See you <soon>, a<b or c>d; key Enter");
        bob.Drive("press Team; wait 1; press Global chat; wait 1").Expect(look => look.Texts.Contains("See you <soon>, a<b or c>d"));
    }

    [Fact]
    public void Deleting_the_players_data_also_deletes_their_shared_data_while_the_social_pages_are_switched_off()
    {
        var ann = Player("Ann");
        var bob = Player("Bob");
        Befriend(ann, bob);
        Assert.Equal(TeamResult.Done, ann.Await(FriendsOf(ann).Social.TeamMembership.CreateTeam(new() { TeamName = "Cake Mates" })));
        // The ids are read now because the deletion empties the record that holds the team's id.
        var id = FriendsOf(ann).Social.PlayerId!;
        var team = FriendsOf(ann).Community.Me.TeamID;
        ann.Data["settings.json"] = """{ "Social.IsComingSoon": true }""";

        // Quitting first lets the game start again with the setting that was just written.
        ann.Quit().Drive("home; press Settings; press DeleteData; press Delete data; press Delete for good; wait 3");

        // The player's document still exists after the deletion, but without level, team and old
        // name. The team had no other member, so its document is gone.
        var remaining = new LBUserDetail(cloud.Staff.Read(DocumentPaths.GetLBUserData(id))!);
        Assert.Equal((0, ""), (remaining.ReachLevel, remaining.TeamID));
        Assert.NotEqual("Ann", remaining.DisplayName);
        Assert.Null(cloud.Staff.Read(DocumentPaths.GetLBTeamData(team)));
        Assert.Empty(FriendsOf(bob.Drive("wait 1")).Manager.userGameFriendsData.gameFriends);
    }

    /// <summary>
    /// Makes two signed-in players friends. The order matters: the request has to reach the other
    /// game before it can be accepted, and the acceptance has to come back before the first game
    /// knows its new friend.
    /// </summary>
    private static void Befriend(DrivenGame one, DrivenGame other)
    {
        Assert.True(one.Await(FriendsOf(one).Manager.SendFriendRequest(FriendsOf(other).Social.PlayerId!)));
        other.Drive("wait 1");
        Assert.True(other.Await(FriendsOf(other).Manager.AcceptGameFriendRequest(FriendsOf(one).Social.PlayerId!)));
        one.Drive("wait 1");
    }

    /// <summary>
    /// Works only for games with FriendsFeature, which Player includes, and after the sign-in.
    /// </summary>
    private static Playmates FriendsOf(DrivenGame game) => game.App.Find<FriendsFeature>()!.Playmates!;

    /// <summary>
    /// Types the name into the real search popup and returns the names in the order of its list, so
    /// First is the top entry. It starts from home and can therefore be called from any screen.
    /// </summary>
    private static IEnumerable<string> Search(DrivenGame game, string name)
    {
        game.Drive($"home; press Profile; press Friends; press Add friends; press Player search; type {name}; key Enter; wait 1");
        return game.App.Ui.Panels.OfType<FriendsRequestPopupController>().Single().UserList.Select(user => user.DisplayName);
    }

    /// <summary>
    /// Starts and signs in a game with only the features that these tests use. Without an account
    /// key the options stay as they are. With one, two games can share an account.
    /// </summary>
    private DrivenGame Player(string name, string? accountKey = null)
    {
        // The count is read before the new game is added, so the first game has seed 1, the second
        // has seed 2, and no two games of a test play alike.
        games.Add(new()
        {
            CloudHost = cloud,
            Level = 30,
            Seed = (ulong)games.Count + 1,
            Player = game => game.SPrefs.SetString(DBKeys.Login_UserName, name),
            Options = options => accountKey is null ? options : options with { AccountKey = accountKey },
            Features = () => Game.Features.All().Where(feature => feature is SettingsFeature or AccountFeature or Game.Economy.LivesFeature
                or Game.LevelScreens.LevelRoadFeature or SocialDataFeature or TeamsFeature or TeamChatFeature or FriendsFeature
                or InboxFeature or LanguageFeature),
        });
        return games[^1].Drive(SignIn);
    }
}
