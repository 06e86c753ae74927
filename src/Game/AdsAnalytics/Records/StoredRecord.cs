using Dornapel.Platform.Storage;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>
/// A record that is stored as JSON among the player's data. It is read for each use and written at each change, so a restored save
/// takes effect at once. Unreadable text is kept under another key, and the record starts empty.
/// </summary>
internal sealed class StoredRecord<T>(GameRoot game, string key) where T : class, new()
{
    public T Read() => game.SPrefs.GetRecord<T>(key) ?? new();

    /// <summary>Changes and stores the record. If the change throws, that is logged and nothing is stored.</summary>
    public void Change(Action<T> change)
    {
        try
        {
            var record = Read();
            change(record);
            var text = JsonForms.Stored.Write(record);
            if (text != game.SPrefs.GetString(key)) game.SPrefs.SetString(key, text);
        }
        catch (Exception e)
        {
            game.Log.Error("SaveAnalyticsData Error", e);
        }
    }
}
