using System.Text.Json;

namespace Dornapel.Server;

/// <summary>The rules shared by all chats that store one document for each sender.</summary>
internal static class ChatClauses
{
    /// <summary>A write that changes no message may neither create an empty document nor put the messages in another order.</summary>
    public static bool SaysSomethingOrKeepsAll(Access access)
    {
        if (access.Changed.Count > 0 || access.After is null) return true;
        var isNewDocument = access.Before is null;
        return !isNewDocument && access.Old.Keys.SequenceEqual(access.New.Keys);
    }

    public static bool HasShortMessages(Access access) => access.Changed.Where(access.New.ContainsKey).All(key =>
        access.New[key] is JsonElement { ValueKind: JsonValueKind.String } text && text.GetString()!.Length <= ChatLine.MaxLength);

    public static bool DatesNewMessagesNow(Access access) =>
        access.Changed.Where(key => !access.Old.ContainsKey(key)).All(key => access.IsAboutNow(Access.TimeOf(key)));

    /// <summary>Players who add their help to another's request for lives must give the asker a life in the same write.</summary>
    public static bool GivesSenderLife(Message message) =>
        PlayerClauses.GivesLifeFor(help: message, chat: message.Chat, asker: message.Chat.Id);

    /// <summary>Whether the document, which has the messages of one sender, is the caller's.</summary>
    public static bool IsCallersMessage(Message message) => CommonClauses.IsMine(message.Chat);

    public static bool IsNewMessage(Message message) => message.Old is null;

    public static bool DeletesMessage(Message message) => message.New is null;
}
