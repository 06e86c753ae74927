namespace Dornapel.Server;

/// <summary>One row of the <see cref="RuleTable"/>. Each clause is a function whose name says what it checks.</summary>
/// <param name="MaxKilobytes">No write may make a document larger than this.</param>
/// <param name="Read">A caller who may not read a document may not write it either.</param>
public sealed record Rule(string Collection, int MaxKilobytes, Func<Access, bool> Read)
{
    /// <summary>No write may give a document more fields than this.</summary>
    public int MaxFields { get; init; } = 500;

    /// <summary>Hides all or part of a document from some callers who may read the collection.</summary>
    public DocumentView? View { get; init; }

    /// <summary>The part of each document that is shown to players who may not read the collection.</summary>
    public DocumentView? OutsiderView { get; init; }

    /// <summary>All of these must hold after every write by a player.</summary>
    public IReadOnlyList<Func<Access, bool>> Always { get; init; } = [];

    /// <summary>Each write must match one of these, unless there are <see cref="Messages"/>.</summary>
    public IReadOnlyList<Permission<Access>> Writes { get; init; } = [];

    /// <summary>For a chat: each message that a write adds, changes or removes must match one of these.</summary>
    public IReadOnlyList<Permission<Message>> Messages { get; init; } = [];

    /// <summary>Updates that delete what others have written, to make room for a write that is allowed.</summary>
    public Func<Access, IEnumerable<Write>> MakeRoom { get; init; } = _ => [];

    /// <summary>Returns null if the write is allowed, otherwise the names of the clauses that refuse it.</summary>
    public string? Refusal(Access access)
    {
        if (Permission<Access>.FirstRefusal(Always, access) is { } clause) return clause;
        return Messages.Count == 0 ? Permission<Access>.Refusal(Writes, access) : RefusalOfMessage(access);
    }

    private string? RefusalOfMessage(Access chat)
    {
        foreach (var key in chat.Changed)
        {
            var refusal = Permission<Message>.Refusal(Messages, new(chat, key));
            if (refusal is not null) return $"message {key} is {refusal}";
        }
        return null;
    }
}
