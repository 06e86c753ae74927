namespace Dornapel.Server;

/// <summary>One row of the <see cref="RuleTable"/>. Each clause is a function whose name says what it checks.</summary>
/// <param name="Kilobytes">No write may make a document larger than this.</param>
/// <param name="Read">A caller who may not read a document may not write it either.</param>
public sealed record Rule(string Collection, int Kilobytes, Func<Case, bool> Read)
{
    /// <summary>No write may give a document more fields than this.</summary>
    public int Fields { get; init; } = 500;

    /// <summary>Hides all or part of a document from some callers who may read the collection.</summary>
    public DocumentView? View { get; init; }

    /// <summary>The part of each document that players get who may not read the collection.</summary>
    public DocumentView? OutsiderView { get; init; }

    /// <summary>All of these must hold after every write by a player.</summary>
    public IReadOnlyList<Func<Case, bool>> Always { get; init; } = [];

    /// <summary>Each write must match one of these.</summary>
    public IReadOnlyList<Permission<Case>> Writes { get; init; } = [];

    /// <summary>For a chat: each message that a write adds, changes or removes must match one of these.</summary>
    public IReadOnlyList<Permission<Message>> Messages { get; init; } = [];

    /// <summary>Updates that delete what others have written, to make room for a write that is allowed.</summary>
    public Func<Case, IEnumerable<Write>> MakeRoom { get; init; } = _ => [];

    /// <summary>Returns null if the write is allowed, otherwise the names of the clauses that refuse it.</summary>
    public string? Refusal(Case it) =>
        Permission<Case>.FirstRefusal(Always, it) ?? (Messages.Count == 0 ? Permission<Case>.Refusal(Writes, it) : RefusalOfMessage(it));

    private string? RefusalOfMessage(Case chat) => chat.Changed.Select(key => new Message(chat, key))
        .Select(one => Permission<Message>.Refusal(Messages, one) is { } refusal ? $"message {one.Key} is {refusal}" : null)
        .FirstOrDefault(refusal => refusal is not null);
}
