/*
 * Opens the leaderboards as a member of a team, and checks the first entries, the number of teams
 * and the players' country.
 */
using Dornapel.Game.App;

namespace Dornapel.Game.Social.Teams.Scenes;

/// <summary>The leaderboards of teams and of players.</summary>
public sealed class TopListsScene : PeopleScene
{
    protected override void Build()
    {
        Enter();
        OpenHome(HomePage.Leaderboard);

        // Both patterns test the same list, one its first entry and the other its length.
        Expect("the player's team is the first of seven", () =>
            Seen().OfType<RecyclableScroller_TeamDetails>().Single()._contactList is [{ TeamID: ClubId }, ..] and { Count: 7 });
        Step("look at the players", () => Tap("Players"));
        Expect("Nonno is the first of them", () => Players()._contactList is [{ ID: "Nonno" }, ..]);
        Expect("all of them are from the player's own country", () => Players()._contactList.All(user => user.Country == Social.Country));

        // A function rather than a variable, so the list is looked up only after the press on
        // Players.
        RecyclableScroller_LBUserDetails Players() => Seen().OfType<RecyclableScroller_LBUserDetails>().Single();
    }
}
