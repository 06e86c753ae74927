using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>One conversation, for a <see cref="ChatPanel"/> to show: that of the team, of two friends, or of all.</summary>
public interface IChatSource
{
    /// <summary>Tells it from the player's other conversations.</summary>
    string Name => GetType().Name;

    /// <summary>Its messages, or whether they are loaded, may be others now.</summary>
    Signal Changed { get; }

    bool IsLoaded { get; }

    /// <summary>False while it rests behind another tab, and loads nothing.</summary>
    bool IsShown => true;

    /// <summary>All, in the order in which they stand. The list leaves out what is not for the player's eyes.</summary>
    IEnumerable<MessageTypesClass> Messages { get; }

    AskHeartTimer AskTimer { get; }

    /// <summary>How many lives a request asks for.</summary>
    int LivesPerRequest { get; }

    /// <summary>The key of a text that says why the player can't do this now, although he is online and signed in.</summary>
    string? Refusal(ChatDeed deed) => null;

    /// <summary>What is sent of a text that was typed.</summary>
    string Trim(string text) => text;

    /// <summary>True once it is stored.</summary>
    Task<bool> SendMessage(MessageType kind, string text);

    /// <summary>Gives a life, and counts it in the request's text of that moment (<see cref="HeartRequest.With"/>).</summary>
    Task<bool> SendHelpAndRequestMessage(MessageTypesClass request);
}
