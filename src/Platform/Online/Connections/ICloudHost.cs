namespace Dornapel.Platform.Online;

/// <summary>Has the shared documents: a <see cref="LocalHost"/> in this program, or a <see cref="RemoteHost"/>.</summary>
public interface ICloudHost
{
    /// <summary>The host's name. Player ids and sessions are valid only at hosts of the same name.</summary>
    string Name { get; }

    /// <summary>An older name of the host, under which its secrets may still be stored; null if there is none.</summary>
    string? FormerName => null;

    /// <summary>The name that the host shares with other folders on this device. Null if it has only its own.</summary>
    string? SharedName => null;

    bool IsRemote { get; }

    /// <summary>Whether the host can't be used because its certificate is not trusted.</summary>
    bool IsUntrusted => false;

    /// <summary>The address of a server that was called by https, but offers only http. Null if there is none.</summary>
    string? AddressWithoutHttps => null;

    /// <summary>Opens a connection, and returns without waiting until it is established.</summary>
    ICloudConnection Connect(Call.Hello hello, ICloudEvents watcher);

    /// <summary>Fetches one of the files that the host offers to everybody.</summary>
    Task<Answer<byte[]>> Fetch(string name);
}
