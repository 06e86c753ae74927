using Dornapel.Game.App;

namespace Dornapel.Game.Social.Teams.Scenes;

/// <summary>The leaderboards of teams and of levels.</summary>
public sealed class TopListsScene : PeopleScene
{
    protected override void Build()
    {
        Enter();
        OpenHome(HomePage.Leaderboard);

        Expect("the club is the best of seven", () =>
            Seen().OfType<RecyclableScroller_TeamDetails>().Single()._contactList is [{ TeamID: Club }, ..] and { Count: 7 });
        Step("look at the players", () => Tap("Players"));
        Expect("those of her country are ranked", () => Seen().OfType<RecyclableScroller_LBUserDetails>().Single()._contactList
            is [{ ID: "Nonno" }, ..] players && players.All(user => user.Country == Social.Country));
    }
}
