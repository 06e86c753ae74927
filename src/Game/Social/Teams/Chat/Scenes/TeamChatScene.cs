/*
 * Plays through an ordinary visit to the team chat: helping, accepting a new member, writing,
 * asking for lives and switching the chat off and on. The messages are posted before the home
 * screen opens, and the steps build on each other, so their order matters.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams.Scenes;

public sealed class TeamChatScene : ChatScene
{
    protected override void Build()
    {
        EnterWithChat();
        // Kenji is added as a user first, so that his request to join below has a player behind
        // it.
        Await(Social.UserManager.AddUser(new() { ID = "Kenji", DisplayName = "Kenji", ReachLevel = 88, AvtarPic = 12 }));
        Say("Greta", secondsAgo: 4400, MessageType.JoinedTeamType);
        Say("Nonno", 4330, MessageType.ChatType, "Welcome, Greta! Grab an apron.");
        // Four of five places are taken, one of them by the player.
        Say("Marcus", 900, MessageType.RequestingHeartType, HelpedBy("Nonno", "Priya", Me.ID, "Greta"));
        Say(Me.ID, 400, MessageType.ChatType, "Level 198 done at last!");
        Say("Priya", 302, MessageType.EmojiType, "7");
        // Two have helped already, so the player's help makes it 3/5.
        Say("Greta", 60, MessageType.RequestingHeartType, HelpedBy("Nonno", "Priya"));
        Say("Kenji", 30, MessageType.RequestToJoinTeamType);
        OpenHome();
        // Has to match HelpCoins in the team chat's figures, or the check of the payment fails.
        const int coinsForHelp = 5;
        // Read before the first step, because the check compares the balance with this one.
        var coins = Game.MyDB.GetRewardData(RewardTypes.Coin);

        Step("help Greta", () => Click(RowOf("Greta", MessageType.RequestingHeartType).Btn!));
        Expect("it counts, and pays", () => Says("3/5") && Game.MyDB.GetRewardData(RewardTypes.Coin) == coins + coinsForHelp);
        Step("take Kenji in", () => Tap("Yes"));
        LetTimePass("wait");
        Expect("Kenji has joined", () => RowOf("Kenji", MessageType.JoinedTeamType).IsVisible);
        Step("write", () =>
        {
            Click(Panel.ChatBtn);
            Type("Good luck, Kenji");
        });
        Step("send", () => Click(Panel.SendMessageBtn));
        Expect("the message is in the chat", () => Says("Good luck, Kenji") && !Panel.IsWriting);
        Step("ask for lives", () => Click(Panel.AskHeartBtn));
        Expect("the cooldown begins", () => Says("0/5") && !Panel.AskHeartBtn.IsVisible);
        Step("switch the chat off, and try to write", () =>
        {
            App.Settings.Chat = false;
            Click(Panel.ChatBtn);
        });
        // The request still shows 0/5 because it isn't a written message, and pressing the chat
        // button must not start writing while the chat is off.
        Expect("only written messages are hidden", () => !Says("Good luck, Kenji") && Says("0/5") && !Panel.IsWriting);
        Step("switch it on", () => App.Settings.Chat = true);
        Expect("they are back", () => Says("Good luck, Kenji"));
    }
}
