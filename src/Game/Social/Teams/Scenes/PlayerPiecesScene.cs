/*
 * Shows cards for two club members, the player and a nonsense record, then opens the bubble of
 * actions and presses one. The order of the cards matters: the first belongs to the owner of the
 * season pass, and the second is the bubble's target.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Social.Teams.Scenes;

/// <summary>Pictures, names and the bubble of actions, also for a player whose record is nonsense.</summary>
public sealed class PlayerPiecesScene : PeopleScene
{
    protected override void Build()
    {
        Enter();
        // This record never gets to the server, so the name label finds no user for its id and
        // keeps the usual look.
        LBUserDetail odd = new() { ID = "odd", DisplayName = new('W', 10_000), AvtarPic = 999, AvtarFrame = -4 };
        var cards = new Column(Gap.Small) { Width = 1000 };
        var kicks = 0;
        foreach (var user in new[] { Mates[0], Mates[1], Community.Me, odd })
            cards.Put(Ui.Card(new ProfilePictureController(Community, user, 140), Community.NameLine(user), new Spacer()));
        // Unlike the card made from Community.Me, this picture follows changes of the player's
        // profile.
        cards.Put(Ui.Card(
            new ProfilePictureController(Community, 140), new NewProfilePicScript(Community, 140), Community.Badge(team: null, 140)));
        Add(cards, 540, 700);
        // An action such as another feature would add.
        Community.UserActions.Add(_ => new(UserPossibleAction.addfriend, () => { }));

        Expect("the first player's season pass makes name and frame golden", () => Seen().OfType<UserNameTextUI>().First().isSetHighlight
            && Seen().OfType<ProfilePictureController>().First().FrameImg.Picture.Name == "people/Frame15");
        // The callback only counts, so nobody really leaves the club.
        Step("open the actions", () =>
            Community.ShowUserActions(Mates[1], cards.Children[1], new UserActionButton(UserPossibleAction.kick, () => kicks++)));
        Expect("another feature's action is among them", () => Says("Add friend"));
        // The kick button reads "Remove". Its press hides the bubble first and then runs the
        // callback.
        Step("press one", () => Tap("Remove"));
        Expect("it has acted, and the bubble is gone", () => kicks == 1 && !Ui.Bubble.IsShown);
    }
}
