using System.Text.Json;

namespace Dornapel.Server;

/// <summary>
/// One message that a write adds, changes or removes. A chat has one document for each sender, with one field for each message, named by
/// its time.
/// </summary>
public sealed class Message(Access chat, string key)
{
    /// <summary>The document that holds the sender's messages in this chat.</summary>
    public Access Chat => chat;

    public string Key => key;

    /// <summary>In seconds since 1970.</summary>
    public long Time => Access.TimeOf(key);

    public string? Old => TextIn(chat.Old);

    public string? New => TextIn(chat.New);

    private string? TextIn(Fields messages)
    {
        if (!messages.TryGetValue(key, out var value)) return null;
        return value is JsonElement { ValueKind: JsonValueKind.String } text ? text.GetString() : "";
    }
}
