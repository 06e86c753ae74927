namespace Dornapel.Server;

/// <summary>One row of the <see cref="RuleTable"/>. A clause is a function with a name, which says what it asks.</summary>
/// <param name="Kilobytes">No write makes a document larger.</param>
/// <param name="Read">Whoever may not read a document may not write it either.</param>
public sealed record Rule(string Collection, int Kilobytes, Func<Case, bool> Read)
{
    /// <summary>Nor does it give a document more fields.</summary>
    public int Fields { get; init; } = 500;

    /// <summary>Hides part or all of a document from some who may ask for it.</summary>
    public Veil? Veil { get; init; }

    /// <summary>What a player who may not read the collection finds in it all the same.</summary>
    public Veil? Glimpse { get; init; }

    /// <summary>All of these hold after every write, whoever writes.</summary>
    public IReadOnlyList<Func<Case, bool>> Always { get; init; } = [];

    /// <summary>A write is one of these.</summary>
    public IReadOnlyList<Way<Case>> Writes { get; init; } = [];

    /// <summary>In a chat: each message that a write adds, alters or takes away is one of these.</summary>
    public IReadOnlyList<Way<Message>> Messages { get; init; } = [];

    /// <summary>Updates that take away what others have written, so that there is room for a write that is allowed.</summary>
    public Func<Case, IEnumerable<Write>> MakeRoom { get; init; } = _ => [];

    /// <summary>Null when the write is allowed, else the names of the clauses that refuse it.</summary>
    public string? Refusal(Case it) =>
        Way<Case>.FirstRefusal(Always, it) ?? (Messages.Count == 0 ? Way<Case>.Refusal(Writes, it) : RefusalOfMessage(it));

    private string? RefusalOfMessage(Case chat) => chat.Changed.Select(key => new Message(chat, key))
        .Select(one => Way<Message>.Refusal(Messages, one) is { } refusal ? $"message {one.Key} is {refusal}" : null)
        .FirstOrDefault(refusal => refusal is not null);
}
