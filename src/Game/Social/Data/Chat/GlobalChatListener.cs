using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Follows the latest senders of the global chat. Every message is sent to every listener, so listen only while the chat is shown.
/// </summary>
public sealed partial class GlobalChatListener(SocialData social)
{
    /// <summary>
    /// The maximum number of senders to follow. The game must notice when there are more than the 200 messages that the chat keeps,
    /// even if each is from a different sender.
    /// </summary>
    private const int MaxSenders = 300;

    /// <summary>
    /// Raised for each change of a message, once its sender is loaded. A message is also reported as removed when its sender is no longer
    /// among the latest senders.
    /// </summary>
    public Signal<(GlobalChatData Message, ChangeKind Kind)> onMessage { get; } = new(social.Game.Log);

    /// <summary>Raised after each batch of changes. The first batch contains all existing messages.</summary>
    public Signal onChanged { get; } = new(social.Game.Log);

    private ChatFeed? feed;

    /// <summary>Starts the listener to the global chat, or restarts it from the beginning.</summary>
    public void ListenGlobalChatData()
    {
        RemoveGlobalChatListeners();
        feed = new(social, DocumentPaths.GetGlobalChatCollection, MaxSenders,
            onChange: Hear, onBatchEnd: onChanged.Raise, onRefused: RemoveGlobalChatListeners);
    }

    public void RemoveGlobalChatListeners()
    {
        feed?.Dispose();
        feed = null;
    }

    // Takes the sender and the time from the document, because the message itself could claim a false sender or time.
    private void Hear(ChangeKind kind, LBUserDetail sender, long time, string value)
    {
        if (GlobalChatData.Read(value) is { } message) onMessage.Raise((message with { chatUserID = sender.ID, chatTime = time }, kind));
    }
}
