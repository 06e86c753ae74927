using System.Diagnostics.CodeAnalysis;

namespace Dornapel.Platform.Online;

/// <summary>The result of a call, or why there is none.</summary>
public readonly record struct Answer<T>(CloudStatus Status, T? Value = default)
{
    [MemberNotNullWhen(true, nameof(Value))]
    public bool IsThere => Status == CloudStatus.Done;

    public bool IsMissing => Status == CloudStatus.Missing;

    /// <summary>The document may still exist: never treat this as <see cref="IsMissing"/>.</summary>
    public bool HasFailed => !IsThere && !IsMissing;
}
