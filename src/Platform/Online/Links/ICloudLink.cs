namespace Dornapel.Platform.Online;

/// <summary>One caller's line to a host. When it is disposed of, the calls that are under way still end.</summary>
public interface ICloudLink : IDisposable
{
    /// <summary>Always ends, on any thread, and never throws.</summary>
    Task<Reply> Send(Call call);
}
