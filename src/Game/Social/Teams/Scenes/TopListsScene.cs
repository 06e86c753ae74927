using Dornapel.Game.App;

namespace Dornapel.Game.Social.Teams.Scenes;

/// <summary>The leaderboards of teams and of players.</summary>
public sealed class TopListsScene : PeopleScene
{
    protected override void Build()
    {
        Enter();
        OpenHome(HomePage.Leaderboard);

        Expect("the player's team is the first of seven", () =>
            Seen().OfType<RecyclableScroller_TeamDetails>().Single()._contactList is [{ TeamID: Club }, ..] and { Count: 7 });
        Step("look at the players", () => Tap("Players"));
        Expect("only players from the player's own country are ranked", () =>
            Seen().OfType<RecyclableScroller_LBUserDetails>().Single()._contactList is [{ ID: "Nonno" }, ..] players
            && players.All(user => user.Country == Social.Country));
    }
}
