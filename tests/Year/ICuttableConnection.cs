using Dornapel.Platform.Online;

namespace Dornapel.Tests.Year;

/// <summary>
/// A connection inside a <see cref="Cable"/>. <see cref="Cut"/> and <see cref="Mend"/> return only after the connection's
/// <see cref="ICloudEvents"/> were told.
/// </summary>
internal interface ICuttableConnection : IDisposable
{
    Reply Send(Call call);

    /// <summary>Delivers the call, and breaks the connection before the answer arrives.</summary>
    /// <param name="isCallerDead">Whether the calling game was killed, so that it waits for no answer.</param>
    Reply CutDuring(Call call, bool isCallerDead);

    void Cut();

    void Mend();
}
