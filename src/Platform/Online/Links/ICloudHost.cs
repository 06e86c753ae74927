namespace Dornapel.Platform.Online;

/// <summary>Where the shared documents are: with a <see cref="Keeper"/> in this program, or on a <see cref="RemoteHost"/>.</summary>
public interface ICloudHost
{
    /// <summary>Player ids and sessions hold within one name.</summary>
    string Name { get; }

    bool IsRemote { get; }

    /// <summary>Never waits.</summary>
    ICloudLink Connect(Call.Hello hello, ILinkWatcher watcher);

    /// <summary>One of the files that the host hands out to all.</summary>
    Task<Answer<byte[]>> Fetch(string name);
}
