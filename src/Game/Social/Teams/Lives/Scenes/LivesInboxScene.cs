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
        // Each gift has its giver's id and name. The name is only for givers whose record is gone.
        var gifts = new Fields();
        foreach (var giver in (string[])["Priya:", "Nonno:", "Marcus:", "Whiskr:", "gone:Clover", "Greta:", "gone:"])
            gifts[SenderDocument.Key(Social.Now - gifts.Count * 30_000)] = giver;
        Await(Game.Cloud.Commit([Write.Set(DocumentPaths.GetLBLifeUserData(Me.ID), gifts)]));
        OpenHome(HomePage.Home);
        App.Doors.Open(Door.LivesInbox);

        Step("accept one", AcceptFirst);
        Expect("it is a life", () => Game.HeartRefillTimer.GetLife == 4 && !Says("Priya"));
        Step("accept another", AcceptFirst);
        Step("and one too many", AcceptFirst);
        Expect("that one waits", () => Game.HeartRefillTimer.IsFull && Feature.Inbox!.GetLivesCount == 5);

        void AcceptFirst() => Click(Seen().OfType<Economy.CollectableLifeMessage>().MinBy(row => MiddleOf(row).Y)!.AddButton);
    }
}
