using System.Diagnostics.CodeAnalysis;

namespace Dornapel.Platform.Online;

/// <summary>What was asked for, or why not.</summary>
public readonly record struct Answer<T>(CloudStatus Status, T? Value = default)
{
    [MemberNotNullWhen(true, nameof(Value))]
    public bool IsThere => Status == CloudStatus.Done;

    public bool IsMissing => Status == CloudStatus.Missing;

    /// <summary>Nobody knows whether it is there: never take this for <see cref="IsMissing"/>.</summary>
    public bool HasFailed => !IsThere && !IsMissing;
}
