/*
 * Sends four messages through the inbox's handler, claims one and loads them, then checks the
 * number of waiting gifts and opens the news. The loading is awaited before the panel opens.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Inbox;

public sealed class InboxScene : AllEventsScene
{
    protected override void Build()
    {
        var inbox = App.Plug(new InboxFeature());
        Fill(level: 27);
        OpenHome();
        Await(SendAndLoad());
        var panel = inbox.OpenInBoxPanel();

        // Messages 2 and 3 count. The first goes to all players and so pays nothing, and the
        // fourth is already claimed.
        Expect("two gifts wait", () => inbox.Handler.UnclaimedCount == 2);
        Step("read the news", () => Click(panel.tabButtons[Vexo_InboxPanelController.NewsTab]));

        async Task<bool> SendAndLoad()
        {
            string[] me = [(await Game.Cloud.SignIn()).Value!.PlayerId];
            string[] allPlayers = [Vexo_InboxMessage.patchNoteIdDesktopKey];
            // The handler knows no player until the login, and would then refuse the claim and
            // load only the notes.
            Game.GameUtilities.SetLogin();
            Vexo_InboxMessage[] messages =
            [
                new(1, "New in the kitchen: 50 fresh levels and a seaside café!", allPlayers) { version = "1.4" },
                new(2, "Thank you for baking with us! Here is a little treat.", me) { messageRewardData = [new(RewardTypes.Coin, 200)] },
                new(3, "Sorry for the burnt cookies yesterday. Enjoy these!", me)
                {
                    messageRewardData = [new(RewardTypes.TapBreaker, 1), new(RewardTypes.MagicBowl, 2)],
                },
                // The staff write a line break as a backslash and an n.
                new(4, @"Welcome to the bakery!\nPlay without a break.", me) { messageRewardData = [new(RewardTypes.Unlimited_Life, 30)] },
            ];
            foreach (var message in messages) await inbox.Handler.SendInboxMessageTo(message);
            // No Id was set, so it is the sending time as text: 4 becomes "4".
            await inbox.Handler.MakeUserMessageRewardClaimed("4");
            return await inbox.Handler.LoadInboxMessages();
        }
    }
}
