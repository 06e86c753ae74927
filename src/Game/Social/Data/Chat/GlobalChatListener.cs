using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>Hears the latest senders of the global chat. Everybody's words come to every listener: listen only while it is shown.</summary>
public sealed partial class GlobalChatListener(SocialData social)
{
    /// <summary>More than the 200 messages that the chat keeps can have, so that a surplus is always seen.</summary>
    private const int MostSenders = 300;

    /// <summary>Its sender is loaded by then. Removed also when the sender is no longer among the latest.</summary>
    public Signal<(GlobalChatData Message, ChangeKind Kind)> onMessage { get; } = new(social.Game.Log);

    /// <summary>After each round of news; the first brings all that is there.</summary>
    public Signal onChanged { get; } = new(social.Game.Log);

    private ChatFeed? feed;

    /// <summary>Begins anew.</summary>
    public void ListenGlobalChatData()
    {
        RemoveGlobalChatListeners();
        feed = new(social, DocumentPaths.GetGlobalChatCollection, MostSenders, Hear, onChanged.Raise, RemoveGlobalChatListeners);
    }

    public void RemoveGlobalChatListeners()
    {
        feed?.Dispose();
        feed = null;
    }

    // Who speaks and when is what the document says, not what the message claims.
    private void Hear(ChangeKind kind, LBUserDetail sender, long time, string value)
    {
        if (GlobalChatData.Read(value) is { } message) onMessage.Raise((message with { chatUserID = sender.ID, chatTime = time }, kind));
    }
}
