namespace Dornapel.Platform.Online;

/// <summary>Where the shared documents are: with a <see cref="Keeper"/> in this program, or on a <see cref="RemoteHost"/>.</summary>
public interface ICloudHost
{
    /// <summary>Player ids and sessions hold within one name.</summary>
    string Name { get; }

    /// <summary>What it was called before names had a scheme and a port. Null: the same.</summary>
    string? FormerName => null;

    bool IsRemote { get; }

    /// <summary>It can't be talked to, for its certificate is not trusted.</summary>
    bool IsUntrusted => false;

    /// <summary>Never waits.</summary>
    ICloudLink Connect(Call.Hello hello, ILinkWatcher watcher);

    /// <summary>One of the files that the host hands out to all.</summary>
    Task<Answer<byte[]>> Fetch(string name);
}
