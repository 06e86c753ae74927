using Dornapel.Platform.Online;

namespace Dornapel.Tests.Year;

/// <summary>One link inside a <see cref="Cable"/>. When a method returns, the link's watcher has been told what follows from it.</summary>
internal interface ILine : IDisposable
{
    Reply Send(Call call);

    /// <summary>The call arrives, and the line breaks before its answer does.</summary>
    /// <param name="isForGood">Nobody cares what the caller would have learnt.</param>
    Reply CutDuring(Call call, bool isForGood);

    void Cut();

    void Mend();
}
