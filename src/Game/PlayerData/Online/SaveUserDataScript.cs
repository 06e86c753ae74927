using System.Security.Cryptography;
using System.Text;
using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// Keeps the player's save and its copy in the cloud in step. There is no blind upload: each reads the copy first, in the same
/// transaction, so whatever is cut off or runs twice, a copy never gives way to a lesser one.
/// </summary>
public sealed class SaveUserDataScript(SPrefs prefs, Cloud cloud)
{
    /// <summary>A digest of the progress on which this device and the cloud last agreed.</summary>
    private const string AgreedKey = "LastSyncedSave";

    /// <summary>They change without the player's doing.</summary>
    private static readonly string[] Restless = [DBKeys.GlobalAnalyticsDataKey, DBKeys.LifeStorage];

    public UserData UserData { get; } = new(prefs);

    public SaveSwap Swap { get; } = new(prefs);

    /// <summary>The id of the player who is signed in, and whose progress the store holds; null for nobody.</summary>
    public string? PlayerId => cloud.PlayerId is { } id && prefs.GetInt(TeamChatModuleCommonStringKeys.IsLoggedIn) == 1
        && prefs.GetString(DBKeys.UserUniqueIDForDataSave) == id && !Swap.IsReady ? id : null;

    public bool IsRunning => running > 0;

    private int running;
    private bool isDeleting;

    /// <summary>Uploads the save, unless the cloud's copy is ahead.</summary>
    /// <param name="restores">Asked when the cloud's copy is ahead. True lays it ready to be swapped in: the game must start anew.</param>
    public async Task<SyncResult> DataSyncNew(Func<bool>? restores = null)
    {
        if (PlayerId is not { } id) return SyncResult.Failed;
        var (path, result, copy) = (DocumentPaths.GetSavaUserDataDetails(id), SyncResult.Failed, new Fields());
        running++;
        var status = await cloud.Change(async change =>
        {
            result = SyncResult.Failed;
            var stored = await change.Read(path);
            if (PlayerId != id || isDeleting) return;
            var local = UserData.GetUserData();
            copy = stored is null ? [] : UserData.Accept(stored);
            result = IsAhead(copy, local, prefs.GetString(AgreedKey)) ? SyncResult.CloudIsAhead : SyncResult.Uploaded;
            if (result == SyncResult.CloudIsAhead) return;
            // The answer may never come. From here on this device is no stranger to the cloud, whatever it finds there next.
            if (!prefs.HasKey(AgreedKey)) prefs.SetString(AgreedKey, "unanswered");
            if (!copy.SequenceEqual(local)) change.Set(path, local);
            copy = local;
        });
        running--;
        if (status != CloudStatus.Done || PlayerId != id) return SyncResult.Failed;
        if (result == SyncResult.Uploaded) prefs.SetString(AgreedKey, Digest(copy));
        if (result == SyncResult.CloudIsAhead && restores?.Invoke() == true) Swap.LayReady(Agreed(copy), wipes: false);
        return result;
    }

    /// <summary>Lays ready another player's save, or a new account's when he has none. False when that can't be found out.</summary>
    /// <param name="marks">Says in the new store who has signed in.</param>
    public async Task<bool> MoveTo(string id, Fields marks)
    {
        var stored = await cloud.Read(DocumentPaths.GetSavaUserDataDetails(id));
        if (stored.HasFailed) return false;
        var save = UserData.GetDefaultValues();
        foreach (var (key, value) in marks.Concat(stored.IsThere ? UserData.Accept(stored.Value) : [])) save[key] = value;
        Swap.LayReady(Agreed(save), wipes: true);
        return true;
    }

    /// <summary>
    /// Makes the cloud's copy a new account's, and only then lays the same ready here. False, and all stays, when it can't.
    /// </summary>
    /// <param name="between">Whatever else the cloud is to forget.</param>
    public async Task<bool> ResetMyUserData(Func<Task> between)
    {
        if (PlayerId is not { } id || isDeleting) return false;
        isDeleting = true;
        try
        {
            if (await cloud.Set(DocumentPaths.GetSavaUserDataDetails(id), UserData.GetDefaultValues()) != CloudStatus.Done) return false;
            await between();
            Swap.LayReady(UserData.GetDefaultValues(), wipes: true);
            return true;
        }
        finally
        {
            isDeleting = false;
        }
    }

    /// <summary>The store has been signed in under another id: nothing is agreed with that one yet.</summary>
    public void ForgetLastSync() => prefs.DeleteKey(AgreedKey);

    /// <summary>The higher level wins. At the same level this device does, unless nothing has happened on it since they agreed.</summary>
    private static bool IsAhead(Fields copy, Fields local, string agreed)
    {
        if (copy.GetValueOrDefault(DBKeys.Level) is not int level) return false;
        var order = Math.Max(level, 1).CompareTo(Math.Max((int)local[DBKeys.Level]!, 1));
        if (order != 0) return order > 0;
        return (agreed == "" || agreed == Digest(local))
            && copy.Any(field => !Restless.Contains(field.Key) && !Equals(field.Value, local.GetValueOrDefault(field.Key)));
    }

    private Fields Agreed(Fields save)
    {
        var whole = UserData.GetUserData();
        foreach (var (key, value) in save) whole[key] = value;
        save[AgreedKey] = Digest(UserData.Accept(new("", 0, whole.ToJson())));
        return save;
    }

    private static string Digest(Fields save) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(
        string.Join('\n', save.Where(field => !Restless.Contains(field.Key)).Select(field => $"{field.Key}={field.Value}")))));
}
