using Dornapel.Platform.Online;

namespace Dornapel.Tests.Year;

/// <summary>A connection inside a <see cref="Cable"/>. When a method returns, the connection's watcher has been told the result.</summary>
internal interface ICuttableConnection : IDisposable
{
    Reply Send(Call call);

    /// <summary>The call arrives, and the connection breaks before its answer does.</summary>
    /// <param name="isForGood">The caller no longer needs the answer.</param>
    Reply CutDuring(Call call, bool isForGood);

    void Cut();

    void Mend();
}
