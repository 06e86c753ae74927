using System.Text.Json;

namespace Dornapel.Server;

/// <summary>
/// One message that a write adds, changes or removes. A chat has one document for each sender, with one field for each message, named by
/// its second.
/// </summary>
public sealed class Message(Access chat, string key)
{
    /// <summary>The document that holds the sender's messages in this chat.</summary>
    public Access Chat => chat;

    public string Key => key;

    public long Second => Access.SecondOf(key);

    public string? Old => TextIn(chat.Old);

    public string? New => TextIn(chat.New);

    private string? TextIn(Fields messages)
    {
        if (!messages.TryGetValue(key, out var value)) return null;
        return value is JsonElement { ValueKind: JsonValueKind.String } text ? text.GetString() : "";
    }
}
