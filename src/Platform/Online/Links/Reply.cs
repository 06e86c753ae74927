using System.Text.Json.Serialization;

namespace Dornapel.Platform.Online;

/// <summary>The answer to a <see cref="Call"/>, or news for a listener.</summary>
public sealed record Reply(CloudStatus Status)
{
    /// <summary>That of the call; 0 for news.</summary>
    public long Number { get; init; }

    /// <summary>For the log.</summary>
    public string? Reason { get; init; }

    public IReadOnlyList<Document>? Documents { get; init; }

    public int Listener { get; init; }

    /// <summary>The paths that a listener has lost. News without it holds all that matches.</summary>
    public IReadOnlyList<string>? Removed { get; init; }

    /// <summary>Those of the asked who are online.</summary>
    public IReadOnlyList<string>? Players { get; init; }

    public Account? Account { get; init; }

    public string? Session { get; init; }

    /// <summary>The caller's session holds no longer, and why.</summary>
    public SessionEnd? SessionEnd { get; init; }

    /// <summary>Of a conflict: what others have changed. It is for who serves the caller, and doesn't travel.</summary>
    [JsonIgnore]
    public IReadOnlyList<string> Moved { get; init; } = [];

    public DateTime Time { get; init; }

    public IReadOnlyList<Provider>? Providers { get; init; }

    public override string ToString() => $"{Status} {Reason}";
}
