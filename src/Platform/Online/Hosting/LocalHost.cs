using Dornapel.Platform.Logging;

namespace Dornapel.Platform.Online;

/// <summary>
/// Holds the shared documents for any number of callers. A game on its own and a server run the same code, over any store. By default the
/// documents are in memory, where several games of a test can share them.
/// </summary>
public sealed class LocalHost : ICloudHost, IDisposable
{
    public string Name { get; init; } = UsualName;

    public string? SharedName { get; init; }

    public bool IsRemote => false;

    /// <summary>The rules that decide who may do what. Null lets everybody do everything.</summary>
    public IRules? Rules { get; init; }

    /// <summary>The check of the providers' tokens. Null allows only local accounts.</summary>
    public ITokenCheck? Tokens { get; init; }

    /// <summary>The key by which the host recognises its staff. Null if there is no staff.</summary>
    public string? StaffKey { get; init; }

    /// <summary>The folder of the files that everybody can fetch.</summary>
    public string? Files { get; init; }

    /// <summary>
    /// Whether listeners to a list that keeps changing get news only a few times a second. This saves traffic where callers are in another
    /// program.
    /// </summary>
    public bool IsPaced { init => Notifier.IsPaced = value; }

    public Func<DateTime> Now { get; init; } = () => TimeProvider.System.GetUtcNow().UtcDateTime;

    public IDocumentStore Store { get; }

    internal Log Log { get; }

    internal ChangeNotifier Notifier { get; }

    internal UniqueIDManager UniqueIDManager { get; }

    internal SubstringIndex SubstringIndex { get; }

    internal Presence Presence { get; }

    private const string UsualName = "here";
    private const int MaxTries = 60;

    public LocalHost(IDocumentStore? store = null, Log? log = null)
    {
        Log = log ?? Log.Silent;
        Store = new FailureLoggingStore(store ?? new MemoryStore(), Log);
        Notifier = new(Store, Log);
        UniqueIDManager = new(this);
        SubstringIndex = new(this);
        Presence = new(this);
    }

    /// <summary>Returns a host for the documents in this folder, which several games can share. It opens them at the first call.</summary>
    public static LocalHost In(string folder, Log log, string name = UsualName, string? sharedName = null) =>
        new(new SqliteStore(Path.Combine(folder, "documents.db"), log), log)
        {
            Name = name,
            SharedName = sharedName,
            Files = Path.Combine(folder, "files"),
        };

    /// <summary>
    /// Returns a host for a folder that a player has chosen. The folder has a name of its own, so an account there is not mistaken for one
    /// in this user's own documents.
    /// </summary>
    public static LocalHost InNamedFolder(string folder, Log log) => In(folder, log, FolderName.Of(folder, log), sharedName: UsualName);

    public ICloudConnection Connect(Call.Hello hello, ICloudEvents watcher) => new LocalConnection(this, hello, watcher);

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

    /// <summary>Builds the search index, so that the first search doesn't have to wait for it.</summary>
    public async Task Prepare()
    {
        try
        {
            await SubstringIndex.Fill();
        }
        catch (Exception e)
        {
            Log.Warn($"The search index could not be built, and the first search will try again: {e.Message}");
        }
    }

    internal void LogFailure(string what, Exception e)
    {
        // The store has already logged its own failures.
        if (e is StoreException) return;
        if (e is ProviderException) Log.Error($"{what}: {e.Message}");
        else Log.Error(what, e);
    }

    /// <summary>Runs a decision, and repeats it with fresh documents after a conflict. Stores its changes if the reply is Done.</summary>
    internal async Task<Reply> RunTransaction(Caller caller, Func<DocumentTransaction, Reply> decide, CallContext? context = null)
    {
        context ??= new();
        for (var tries = 0; tries < MaxTries; tries++)
        {
            var transaction = new DocumentTransaction(Store, caller, Now(), context);
            var reply = await transaction.Decide(() => decide(transaction));
            if (reply.Status != CloudStatus.Done) return reply;
            try
            {
                var isStored = await transaction.Commit(SubstringIndex);
                if (isStored) return reply;
            }
            catch (Exception e)
            {
                LogFailure("The store did not confirm a write", e);
                return new(CloudStatus.Unknown);
            }
        }
        return new(CloudStatus.Conflict);
    }
}
