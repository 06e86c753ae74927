/*
 * Presents one friendship's chat as a chat source. It stores no messages itself: reads and writes
 * go by friend id to the shared listener, which outlives this view. Constructing it starts
 * listening and marks messages as seen, again after each change until the given life ends.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Friends;

/// <summary>The chat with one friend while it is shown. New messages count as seen.</summary>
public sealed class PrivateChat : IChatSource
{
    public string Name => friendId;

    public Signal Changed => chats.onGameFriendshipDataChanged;

    /// <summary>
    /// Also true for a friendship without a stored document, because the listener then keeps a new,
    /// empty chat.
    /// </summary>
    public bool IsLoaded => chats.GetGameFriendshipDataWithUser(friendId) is not null;

    public IEnumerable<MessageTypesClass> Messages =>
        (chats.GetGameFriendshipDataWithUser(friendId)?.gameFriendChatDatas ?? []).Select(message => message.ToShown())
            .OfType<MessageTypesClass>();

    public AskHeartTimer AskTimer { get; }

    public int LivesPerRequest => 1;

    private readonly MyGameFriendListener chats;
    private readonly string friendId;

    /// <param name="life">Ends when the chat is no longer shown.</param>
    public PrivateChat(Playmates playmates, string friendId, Life life)
    {
        chats = playmates.Manager.Chats;
        this.friendId = friendId;
        AskTimer = playmates.AskFriendsTimer;
        chats.OnListenGameFriendShipData(friendId);
        Changed.Listen(See, life);
        // A chat that was loaded earlier may raise no change now, so its messages are marked here.
        // If it isn't loaded yet, this does nothing.
        See();

        void See() => playmates.Social.Run(chats.MarkAsSeen(friendId));
    }

    public string Trim(string text) => text.TrimEnd();

    public Task<bool> SendMessage(MessageType kind, string text) => chats.SendChatToGameFriend(friendId, kind, text);

    /// <summary>
    /// The chat also holds the player's own requests. Their sender is not the friend, so they
    /// return false without a write.
    /// </summary>
    public async Task<bool> SendHelpAndRequestMessage(MessageTypesClass request) =>
        request.UserID == friendId && await chats.SendHelpAndRequestMessage(friendId, request.Messagetime);
}
