using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Online;

/// <summary>
/// Keeps the shared documents for any number of callers: the same code in a game by itself and in a server, over any store.
/// Left as it is, it keeps them in memory, and several games of a test can share it.
/// </summary>
public sealed class Keeper : ICloudHost, IDisposable
{
    public string Name { get; init; } = "here";

    public bool IsRemote => false;

    /// <summary>Null: everybody may do everything.</summary>
    public IRules? Rules { get; init; }

    /// <summary>Null: only local accounts.</summary>
    public ITokenCheck? Tokens { get; init; }

    /// <summary>Null: nobody is staff.</summary>
    public string? StaffKey { get; init; }

    /// <summary>The folder of the files that are handed out to all.</summary>
    public string? Files { get; init; }

    /// <summary>Quick changes of a list are told together, as they should be where a line lies between.</summary>
    public bool IsPaced { init => Feeds.IsPaced = value; }

    public Func<DateTime> Now { get; init; } = () => TimeProvider.System.GetUtcNow().UtcDateTime;

    public IDocumentStore Store { get; }

    internal Log Log { get; }

    internal Feeds Feeds { get; }

    internal UniqueIDManager UniqueIDManager { get; }

    internal PartIndex Parts { get; }

    internal Presence Presence { get; }

    private const int MostTries = 60;

    public Keeper(IDocumentStore? store = null, Log? log = null)
    {
        Log = log ?? Log.Silent;
        Store = new WatchedStore(store ?? new MemoryStore(), Log);
        Feeds = new(Store, Log);
        UniqueIDManager = new(this);
        Parts = new(this);
        Presence = new(this);
    }

    /// <summary>The documents that all games with this folder share. Nothing is opened before it is needed.</summary>
    public static Keeper In(string folder, Log log) =>
        new(new SqliteStore(Path.Combine(folder, "documents.db"), log), log) { Files = Path.Combine(folder, "files") };

    public ICloudLink Connect(Call.Hello hello, ILinkWatcher watcher) => new DirectLink(this, hello, watcher);

    public async Task<Answer<byte[]>> Fetch(string name)
    {
        if (Files is null) return new(CloudStatus.Missing);
        try
        {
            return new(CloudStatus.Done, await File.ReadAllBytesAsync(Path.Combine(Files, name)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return new(e is FileNotFoundException or DirectoryNotFoundException ? CloudStatus.Missing : CloudStatus.Failed);
        }
    }

    public void Dispose()
    {
        Presence.Dispose();
        Store.Dispose();
    }

    /// <summary>Makes ready what the first search would else have to wait for.</summary>
    public async Task Prepare()
    {
        try
        {
            await Parts.Fill();
        }
        catch (Exception e)
        {
            Log.Warn($"The names are made ready by the first search: {e.Message}");
        }
    }

    internal void Complain(string what, Exception e)
    {
        if (e is not StoreException) Log.Error(what, e);
    }

    /// <summary>Decides on fresh documents, and again if somebody was quicker. A decision that is done gets stored.</summary>
    internal async Task<Reply> Settle(Caller caller, Func<Inquiry, Reply> decide, Errand? errand = null)
    {
        errand ??= new();
        for (var tries = 0; tries < MostTries; tries++)
        {
            var inquiry = new Inquiry(Store, caller, Now(), errand);
            var reply = await inquiry.Decide(() => decide(inquiry));
            try
            {
                if (reply.Status != CloudStatus.Done || await inquiry.Commit(Parts)) return reply;
            }
            catch (Exception e)
            {
                Complain("The store did not confirm a write", e);
                return new(CloudStatus.Unknown);
            }
        }
        return new(CloudStatus.Conflict);
    }
}
