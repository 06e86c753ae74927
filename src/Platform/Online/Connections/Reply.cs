using System.Text.Json.Serialization;

namespace Dornapel.Platform.Online;

/// <summary>The answer to a <see cref="Call"/>, or news for a listener: the documents that have changed.</summary>
public sealed record Reply(CloudStatus Status)
{
    /// <summary>The number of the call; 0 for news.</summary>
    public long Number { get; init; }

    /// <summary>The reason for the status, for the log.</summary>
    public string? Reason { get; init; }

    public IReadOnlyList<Document>? Documents { get; init; }

    public int Listener { get; init; }

    /// <summary>
    /// The paths that no longer match a listener's query. Null if <see cref="Documents"/> is the whole result, not only changes.
    /// </summary>
    public IReadOnlyList<string>? Removed { get; init; }

    /// <summary>Those of the requested players who are online.</summary>
    public IReadOnlyList<string>? Players { get; init; }

    public Account? Account { get; init; }

    public string? Session { get; init; }

    /// <summary>Why the caller's session has ended; null if it has not.</summary>
    public SessionEnd? SessionEnd { get; init; }

    /// <summary>After a conflict, the documents that others have changed. Only for the server: it is not sent.</summary>
    [JsonIgnore]
    public IReadOnlyList<string> ChangedByOthers { get; init; } = [];

    public DateTime Time { get; init; }

    public IReadOnlyList<Provider>? Providers { get; init; }

    public override string ToString() => $"{Status} {Reason}";
}
