namespace Dornapel.Game.Social.Friends.Scenes;

/// <summary>The chat with one friend, who asks for a life.</summary>
public sealed class PrivateChatScene : PlaymatesScene
{
    protected override void Build()
    {
        EnterWithFriends();
        Playmates.OnButtonClick_ChatWithUser(User("Nonno"));

        Step("help", () => Tap("Help"));
        Expect("the request is full, and only another friend's message is unseen", () =>
            Says("Full") && Playmates.Manager.Chats.NewMessagesCount == 1);
    }
}
