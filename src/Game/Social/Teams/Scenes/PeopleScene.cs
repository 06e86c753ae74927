/*
 * Builds a small social world for scenes: a signed-in player, a club, six other teams and a few
 * players without a team. A scene calls Enter first, which plugs in the features, stores the
 * player's data on the device, and puts people and teams on the server before the app loads them.
 * Then the scene opens pages, and checks with Says and Seen what is on the stage.
 */
using Dornapel.Game.App;
using Dornapel.Game.App.Scenes;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams.Scenes;

/// <summary>A small scene with made-up players and a cloud of its own, so that everything in it really works.</summary>
public abstract class PeopleScene : ShellScene
{
    protected const string ClubId = "48210734";

    /// <summary>
    /// Made on first use and then kept, because plugging the features in again would give a second
    /// community.
    /// </summary>
    protected Community Community => field ??= Plug();

    protected SocialData Social => Community.Social;

    /// <summary>The club's members except the player. Change them before <see cref="Enter"/>.</summary>
    protected List<LBUserDetail> Mates { get; } =
    [
        new() { ID = "Nonno", DisplayName = "Nonno Gino", ReachLevel = 312, Help = 214, AvtarPic = 2, Gender = "Male", IsVIP = true },
        new() { ID = "Priya", DisplayName = "Priya", ReachLevel = 287, Help = 188, AvtarPic = 13, AvtarFrame = 5, Gender = "Female" },
        new() { ID = "Marcus", DisplayName = "Marcus", ReachLevel = 240, Help = 97, AvtarPic = 8, AvtarFrame = 2, Gender = "Male" },
        new() { ID = "Whiskr", DisplayName = "Whiskers", ReachLevel = 171, Help = 64, AvtarPic = 17, AvtarFrame = 3, Gender = "Male" },
        new() { ID = "Greta", DisplayName = "Greta", ReachLevel = 150, Help = 41, AvtarPic = 9, AvtarFrame = 7, Gender = "Female" },
    ];

    /// <summary>Signs in Amara at level 198, and loads the Cupcake Club and six other teams.</summary>
    /// <param name="isMember">Whether she leads the club. Otherwise she has no team.</param>
    protected void Enter(bool isMember = true)
    {
        // Plugs the features in.
        _ = Community;
        var prefs = Game.SPrefs;

        // The sign-in must succeed, since the scene can't go on without an id. The same id becomes
        // the key of Amara's record and, if she is a member, the club's leader.
        var id = Await(Game.Cloud.SignIn()).Value!.PlayerId;
        prefs.SetString(DBKeys.UserUniqueIDForDataSave, id);
        prefs.SetString(DBKeys.Login_UserName, "Amara");
        prefs.SetInt(DBKeys.Level, 198);
        prefs.SetInt(DBKeys.AvtarKey, 1);
        // Comes after the preferences, so that whatever reacts to the login finds Amara's name and
        // level.
        Game.GameUtilities.SetLogin();

        LBUserDetail me = new() { ID = id, DisplayName = "Amara", ReachLevel = 198, Help = 156, AvtarFrame = 1, Gender = "Female" };
        // The list must not be empty here. Its first member owns the season pass, which scenes can
        // rely on for a golden name.
        Mates[0].IsPurchasedRiveZura = true;

        // The roles are given by id, so a scene that takes Priya out of Mates, or Nonno when Amara
        // isn't a member, leaves a role without a player.
        TeamDetail club = new()
        {
            TeamID = ClubId,
            TeamName = "Cupcake Club",
            TeamDESC = "We help every day!",
            TeamIcon = 1,
            Help = 1206,
            Leader = isMember ? id : "Nonno",
            CoLeader = "Priya",
            RequiredLevel = 20,
        };
        club.TeamType = nameof(SelectTeamType.Private);

        // With Amara the club has six members, otherwise five, and her own record then gets no
        // team.
        foreach (var member in isMember ? Mates.Append(me) : Mates)
        {
            member.TeamID = ClubId;
            member.Country = Social.Country;
            club.AddMember(member);
        }

        var people = MakeOtherTeams();
        // Amara is added even without a team, because she needs a record either way.
        people.AllUserList.AddRange([.. Mates, me]);
        people.AllTeamList.Add(club);
        // The order matters: the app can only load what is already on the server. Both calls are
        // awaited, so a scene can use the data right after Enter.
        Await(people.LoadUsersAndTeamsOnServer());
        Await(Social.APIHandler.LoadUserAndTeamsIfNotLoaded());
    }

    /// <summary>Shows the home, opened at a page.</summary>
    protected void OpenHome(HomePage page = HomePage.Team)
    {
        Ui.SceneLayer.Add(App.Home.Make().View);
        App.Home.OpenPage(page);
    }

    /// <summary>Whether these words are shown.</summary>
    protected bool Says(string words) => Seen().OfType<Label>().Any(label => label.Text == words);

    /// <summary>
    /// Starts at the root of the stage, so checks also reach bubbles, and skips hidden nodes.
    /// </summary>
    protected IEnumerable<Node> Seen() => Stage.Root.VisibleTree();

    private Community Plug()
    {
        App.Plug(new SocialDataFeature());
        return App.Plug(new TeamsFeature()).Community!;
    }

    private TestPeople MakeOtherTeams()
    {
        (string Name, string Slogan, int Size)[] teams =
        [
            ("Top Toques", "We play every event", 9), ("Flaky Bunch", "Relaxed and friendly", 7), ("Knot Today", "Active players only", 6),
            ("Berry Best", "Lives for everyone", 4), ("Tea at Five", "Come for a chat", 3), ("Ginger Snaps", "New bakers welcome", 2),
        ];
        // The teams need 9 + 7 + 6 + 4 + 3 + 2 = 31 players, so 35 are made in all.
        const int playersWithoutTeam = 4;
        var people = new TestPeople(Social);
        people.GenerateDummyUsers(teams.Sum(team => team.Size) + playersWithoutTeam);
        foreach (var (name, slogan, size) in teams)
        {
            people.GenerateDummyTeams(size);
            // Relies on the new team being the last in the list.
            var team = people.AllTeamList[^1];
            team.TeamName = name;
            team.TeamDESC = slogan;
            // The count already includes the new team, so the icons run from 3 to 8 and differ
            // from the club's 1.
            team.TeamIcon = people.AllTeamList.Count + 2;
        }
        return people;
    }
}
