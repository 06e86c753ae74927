using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>A conversation for a <see cref="ChatPanel"/>: that of the team, of two friends, or of all players.</summary>
public interface IChatSource
{
    /// <summary>Distinguishes this conversation from the player's others.</summary>
    string Name => GetType().Name;

    /// <summary>Raised when <see cref="Messages"/> or <see cref="IsLoaded"/> may have changed.</summary>
    Signal Changed { get; }

    bool IsLoaded { get; }

    /// <summary>False while the conversation is behind another tab. It then loads nothing.</summary>
    bool IsShown => true;

    /// <summary>All messages in their order, including those that the panel hides from the player.</summary>
    IEnumerable<MessageTypesClass> Messages { get; }

    AskHeartTimer AskTimer { get; }

    /// <summary>The number of lives that a request asks for.</summary>
    int LivesPerRequest { get; }

    /// <summary>
    /// Returns the key of a text that says why an online, signed-in player can't perform this action now. Null if they can.
    /// </summary>
    string? Refusal(ChatAction action) => null;

    /// <summary>Returns the part of a typed text that is sent.</summary>
    string Trim(string text) => text;

    /// <summary>Posts a message. Returns true once it is stored.</summary>
    Task<bool> SendMessage(MessageType kind, string text);

    /// <summary>Gives a life, and adds the player to the helpers in the stored request (<see cref="HeartRequest.With"/>).</summary>
    Task<bool> SendHelpAndRequestMessage(MessageTypesClass request);
}
