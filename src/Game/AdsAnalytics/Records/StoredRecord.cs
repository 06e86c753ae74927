using Dornapel.Platform.Storage;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>
/// A record that lives in the player's store as JSON. It is read for each use and written at each change, so a save that is
/// brought back from elsewhere counts at once. A text that can't be read is kept under another key, and the record begins anew.
/// </summary>
internal sealed class StoredRecord<T>(GameRoot game, string key) where T : class, new()
{
    public T Read() => game.SPrefs.GetRecord<T>(key) ?? new();

    /// <summary>A change that fails is logged, and leaves the record as it was.</summary>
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
