namespace Dornapel.Platform.Online;

/// <summary>One caller's connection to a host. Calls that are under way still complete after it is disposed of.</summary>
public interface ICloudConnection : IDisposable
{
    /// <summary>Always completes, on any thread, and never throws.</summary>
    Task<Reply> Send(Call call);
}
