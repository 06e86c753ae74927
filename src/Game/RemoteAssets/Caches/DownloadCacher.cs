/*
 * Gives callers a decoded file, from disk if a usable copy is kept there, and otherwise from the
 * network. Start queues a load, StartNext runs it once a slot is free, and End gives the slot back
 * and posts the next StartNext. Subclasses supply the decoding and the number of slots. The
 * constructor empties the folder if the stored time of the last clearing lies in an earlier
 * period.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.RemoteAssets;

/// <summary>Downloads files, and keeps a copy of each until the day, week or month is over.</summary>
public abstract class DownloadCacher<T> where T : class
{
    private const string DefaultFolderName = "DownloadCache";
    private const double Timeout = 20;

    private readonly GameRoot game;
    private readonly string mainFilePath;
    private readonly Queue<Action> waiting = [];
    /// <summary>
    /// How many more loads may begin now. StartNext takes a slot and End returns it, so each load
    /// must reach End exactly once.
    /// </summary>
    private int freeSlots;

    /// <param name="name">The name of the cache's folder in the player's data. Without a data folder, nothing is kept.</param>
    protected DownloadCacher(GameRoot game, string name, ClearCacheTime time, int maxDownloadProcessCount)
    {
        this.game = game;
        mainFilePath = name;
        freeSlots = maxDownloadProcessCount;
        // Needs the two fields set above, for the key and the folder.
        CheckForCacheClear(time);
    }

    public void ClearCache() => OnDisk(files =>
    {
        if (Directory.Exists(files.PathOf(mainFilePath))) Directory.Delete(files.PathOf(mainFilePath), recursive: true);
    });

    /// <summary>Turns the downloaded bytes into the result. Returns null if the bytes can't be used.</summary>
    protected abstract T? Decode(byte[] bytes);

    /// <param name="callback">Called once with the result, or with null after a failure.</param>
    protected void Start(string address, string folderName, Action<T?> callback)
    {
        // The folder name becomes part of a path, so separators and dots are refused. An empty
        // name passes, and GetPath replaces it. On refusal the callback runs before Start returns.
        if (WebAddress.Parse(address) is not { } uri || !IsPlainName(folderName))
        {
            callback(null);
            return;
        }
        waiting.Enqueue(() => Load(uri, GetPath(address, folderName), callback));
        StartNext();
    }

    private static bool IsPlainName(string folderName) =>
        folderName.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-');

    private void StartNext()
    {
        // The slot is checked first, because TryDequeue would already remove the load from the
        // queue.
        if (freeSlots == 0 || !waiting.TryDequeue(out var next)) return;
        freeSlots--;
        next();
    }

    private void Load(Uri address, string file, Action<T?> callback)
    {
        T? kept = null;
        OnDisk(files =>
        {
            // If Decode rejects the copy, kept stays null and the file is downloaded again.
            if (files.Has(file)) kept = Decode(File.ReadAllBytes(files.PathOf(file)));
        });
        if (kept is not null)
        {
            End(kept);
            return;
        }
        game.Clocks.Mailbox.When(game.Options.Outside.Downloads.Get(address, Timeout), done =>
        {
            var result = done.Result.Bytes is { } bytes ? Decode(bytes) : null;
            // Stores the raw bytes, not the result, because a later load passes them through
            // Decode again.
            if (result is not null) OnDisk(files => files.Replace(file, done.Result.Bytes));
            else game.Log.Warn($"Nothing usable has come from {address.Host}. {done.Result.Fault}");
            End(result);
        });

        void End(T? result)
        {
            freeSlots++;
            game.Clocks.Mailbox.Post(StartNext);
            callback(result);
        }
    }

    private void CheckForCacheClear(ClearCacheTime clearCacheTime)
    {
        // Each cache needs its own key. With a shared one, only the first cache would ever be emptied.
        var lastCacheClearKey = $"LastCacheClearTime{mainFilePath}";
        var now = game.Calendar.Now;
        var lastCacheClearString = game.Preferences.Get(lastCacheClearKey);
        // Without a readable time nothing is cleared, and only the current time is stored. With
        // DAILY, a time of 23:50 is out of date at 00:10, after just 20 minutes.
        if (DateTime.TryParse(lastCacheClearString, CultureInfo.InvariantCulture, DateTimeStyles.None, out var last))
        {
            var isFresh = clearCacheTime switch
            {
                ClearCacheTime.DAILY => last.Date == now.Date,
                ClearCacheTime.WEEKLY => TimeUtility.IsInTheSameWeek(last, now),
                _ => (last.Year, last.Month) == (now.Year, now.Month),
            };
            if (isFresh) return;
            ClearCache();
        }
        game.Preferences.Set(lastCacheClearKey, now.ToString("s", CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// With no folder name, a picture's path is ImageCache/DownloadCache/ and then 32 hex digits.
    /// </summary>
    private string GetPath(string address, string folderName) =>
        $"{mainFilePath}/{(folderName == "" ? DefaultFolderName : folderName)}/{CreateMD5(address)}";

#pragma warning disable CA5351 // The hash only names a file.
    private static string CreateMD5(string text) => Convert.ToHexString(MD5.HashData(Encoding.ASCII.GetBytes(text)));
#pragma warning restore CA5351

    private void OnDisk(Action<AssetFiles> work)
    {
        // Disk errors are only logged: after a failed read the file is downloaded, and after a
        // failed write the caller still gets the result.
        try
        {
            if (game.Options.Data is { } data) work(new(data.Path));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            game.Log.Warn($"{mainFilePath} can't be used: {e.Message}");
        }
    }
}
