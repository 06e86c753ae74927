/*
 * Posts system rows, a gift, a sticker and odd texts to the team chat, opens the home screen, then
 * deletes one message and claims the gift.
 */
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams.Scenes;

/// <summary>The rarer kinds of rows, and malformed names and messages.</summary>
public sealed class ChatRowsScene : ChatScene
{
    protected override void Build()
    {
        // Set before the chat is entered and anything is posted, so the rows meet this name from
        // the start.
        Mates[3].DisplayName = new('W', 10_000);
        EnterWithChat();
        Say("Nonno", secondsAgo: 200_000, MessageType.StartNewTeamType);
        Say("Whiskr", 9000, MessageType.PromoteType);
        Say("Marcus", 8000, MessageType.LeaveType);
        Say("Whiskr", 700, MessageType.ChatType, "Привет! こんにちは, مرحبا بكم جميعا. [[name]] and {0} are only letters here.");
        Say("Nonno", 500, MessageType.RiveZuraType, "Coin/50/Nonno");
        // Stickers are sent as an index from 0, so this asks for the thousandth one.
        Say(Me.ID, 300, MessageType.EmojiType, "999");
        Say(Me.ID, 200, MessageType.RequestingHeartType, HelpedBy("Priya"));
        Say("Priya", 20, MessageType.ChatType, "Oops");
        OpenHome();

        Step("press a message", () => Tap("Oops"));
        Step("delete it", () => Tap("Delete message"));
        Expect("it is gone", () => !Says("Oops"));
        Step("claim the gift", () => Tap("Claim"));
        Expect("it is claimed", () => Says("Claimed"));
    }
}
