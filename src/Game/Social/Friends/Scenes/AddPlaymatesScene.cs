/*
 * Opens the requests popup with prepared friends and checks its list twice: first as it opens,
 * with Kenji's request on top, then after a search has replaced the suggestions.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>Requests, suggestions and the search for players.</summary>
public sealed class AddPlaymatesScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends();
        var popup = Ui.Open(new FriendsRequestPopupController(Playmates));
        Expect("the request stands above 19 suggestions", () => popup.UserList is [{ ID: "Kenji" }, ..] and { Count: 20 });

        Step("search for a part of a name", () =>
        {
            Tap("Player search");
            // Matches the middle of "Greta" in another case, so the step passes only if the search
            // ignores both case and position.
            const string partOfGreta = "RET";
            Type(partOfGreta);
            Type(Key.Enter);
        });
        Expect("Greta is found, and few others", () => popup.UserList.Exists(user => user.ID == "Greta") && popup.UserList.Count < 5);
    }
}
