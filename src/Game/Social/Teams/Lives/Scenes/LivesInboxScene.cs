/*
 * Puts seven gifts into the player's cloud document and accepts them from the inbox until the
 * hearts are full. The gifts are committed before the inbox opens. Two accepts fill the hearts, so
 * the third must leave its gift alone.
 */
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Teams.Scenes;

public sealed class LivesInboxScene : ChatScene
{
    protected override void Build()
    {
        EnterWithChat();
        Game.HeartRefillTimer.SetLifeAmount(3);
        // Each gift is the giver's id, a colon and their name. The name is needed only if the giver's record is gone.
        var gifts = new Fields();
        foreach (var giver in (string[])["Priya:", "Nonno:", "Marcus:", "Whiskr:", "gone:Clover", "Greta:", "gone:"])
        {
            // The count is 0 for the first giver and 6 for the last, so each gift is 30,000 older
            // than the one before. Priya's is the newest and the first to be accepted.
            var sentAt = Social.Now - gifts.Count * 30_000;
            gifts[SenderDocument.Key(sentAt)] = giver;
        }
        Await(Game.Cloud.Commit([Write.Set(DocumentPaths.GetLBLifeUserData(Me.ID), gifts)]));
        OpenHome(HomePage.Home);
        App.Doors.Open(Door.LivesInbox);

        Step("accept one", AcceptFirst);
        Expect("the player has one more life", () => Game.HeartRefillTimer.GetLife == 4 && !Says("Priya"));
        Step("accept another", AcceptFirst);
        Step("and one too many", AcceptFirst);
        // Two accepts count: 3 + 2 = 5 lives, and 7 - 2 = 5 gifts.
        Expect("five of the seven gifts stay in the inbox", () => Game.HeartRefillTimer.IsFull && Feature.Inbox!.GetLivesCount == 5);

        // Searches again at each step, because an accepted row goes away and another becomes the
        // topmost.
        void AcceptFirst() => Click(Seen().OfType<Economy.CollectableLifeMessage>().MinBy(row => MiddleOf(row).Y)!.AddButton);
    }
}
