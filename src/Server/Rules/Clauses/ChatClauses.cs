using System.Text.Json;

namespace Dornapel.Server;

/// <summary>The rules shared by all chats that store one document for each sender.</summary>
internal static class ChatClauses
{
    /// <summary>A write without a message creates no empty document, and changes no order.</summary>
    public static bool SaysSomethingOrKeepsAll(Case it) =>
        it.Changed.Count > 0 || it.After is null || (it.Before is not null && it.Old.Keys.SequenceEqual(it.New.Keys));

    public static bool HasShortMessages(Case it) => it.Changed.Where(it.New.ContainsKey).All(key =>
        it.New[key] is JsonElement { ValueKind: JsonValueKind.String } text && text.GetString()!.Length <= ChatLine.MaxLength);

    public static bool HasNewMessagesFromNow(Case it) =>
        it.Changed.Where(key => !it.Old.ContainsKey(key)).All(key => it.IsAboutNow(Case.SecondOf(key)));

    /// <summary>Players who add their help to another's request for lives must give a life in the same write.</summary>
    public static bool GivesSenderLife(Message one) => PlayerClauses.GivesLifeFor(one, one.Chat, one.Chat.Id);

    public static bool IsMyWord(Message one) => CommonClauses.IsMine(one.Chat);

    public static bool IsFresh(Message one) => one.Old is null;

    public static bool IsCleared(Message one) => one.New is null;
}
