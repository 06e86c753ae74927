using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Follows the latest senders of the global chat. Every message is sent to every listener, so listen only while the chat is shown.
/// </summary>
public sealed partial class GlobalChatListener(SocialData social)
{
    /// <summary>More senders than the 200 messages that the chat keeps can have, so that surplus messages are always found.</summary>
    private const int MaxSenders = 300;

    /// <summary>
    /// Raised when the sender is loaded. Messages are also reported as removed when their sender is no longer among the latest.
    /// </summary>
    public Signal<(GlobalChatData Message, ChangeKind Kind)> onMessage { get; } = new(social.Game.Log);

    /// <summary>Raised after each batch of changes. The first contains all existing messages.</summary>
    public Signal onChanged { get; } = new(social.Game.Log);

    private ChatFeed? feed;

    /// <summary>Starts to listen, or starts again from the beginning.</summary>
    public void ListenGlobalChatData()
    {
        RemoveGlobalChatListeners();
        feed = new(social, DocumentPaths.GetGlobalChatCollection, MaxSenders, Hear, onChanged.Raise, RemoveGlobalChatListeners);
    }

    public void RemoveGlobalChatListeners()
    {
        feed?.Dispose();
        feed = null;
    }

    // Takes the sender and the time from the document, because a message could claim others.
    private void Hear(ChangeKind kind, LBUserDetail sender, long time, string value)
    {
        if (GlobalChatData.Read(value) is { } message) onMessage.Raise((message with { chatUserID = sender.ID, chatTime = time }, kind));
    }
}
