/*
 * Clears a chat that holds one written message and one request for lives, and checks that the
 * request survives.
 */
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams.Scenes;

public sealed class ClearChatScene : ChatScene
{
    protected override void Build()
    {
        EnterWithChat();
        Say("Priya", secondsAgo: 90, MessageType.ChatType, "Good morning!");
        Say("Greta", 60, MessageType.RequestingHeartType, HelpedBy([]));
        OpenHome();
        var popup = Ui.Open(new ClearChatPopup(Community, Feature.Chat!));

        Step("clear", () => Click(popup.YesBtn));
        LetTimePass("wait");
        // Single throws unless exactly one message is left.
        Expect("only the request stays", () => Feature.Chat!.Messages.Single().UserID == "Greta");
    }
}
