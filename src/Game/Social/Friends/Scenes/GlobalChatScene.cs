/*
 * Stores five messages of different ages before the home screen and the chat open, then answers
 * the only request for lives among them and checks its new count.
 */
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;

namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>The chat of all players.</summary>
public sealed class GlobalChatScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends();
        GlobalChatData[] messages =
        [
            Line("Marcus", secondsAgo: 845, MessageType.ChatType, "Bonjour, bakers!"),
            Line("Whiskr", 700, MessageType.RequestingHeartType, HelpedBy("a", "b", "c")),
            Line("Priya", 571, MessageType.RequestInviteToJoinTeam, "testteam2"),
            Line("Nonno", 198, MessageType.ChatType, "Any tips for level 96?"),
            Line(Me.ID, 42, MessageType.ChatType, "Save a rocket for the corner!"),
        ];
        // Each sender has one document, with the message's time as the field name. No sender
        // appears twice here, so one store per message is enough.
        foreach (var message in messages)
            Store(DocumentPaths.GetGlobalChatUserDoc(message.chatUserID), new() { [$"{message.chatTime}"] = message.ToJson() });
        OpenHome();
        Community.GlobalChatButtonClick();

        Step("close the warning", () => Tap("Got it!"));
        Step("help", () => Tap("Help"));
        // Whiskr's request starts with three helpers, a, b and c, so the player's help turns 3/5
        // into 4/5.
        Expect("the player is the fourth who has helped", () => Says("4/5") && Says("Sent"));
    }
}
