/*
 * Sends a record through JSON and a single key of the stored preferences. SaveDataInLocal writes
 * the record in memory, and ReadDataOnLocal replaces that record with the stored one, so a later
 * save writes what was last read.
 */
using System.Text.Json;

namespace Dornapel.Game.DevTools;

/// <summary>Stores a record in the save, reads it back, and logs the result.</summary>
public sealed class ParseClassTest(GameRoot game)
{
    private const string TextClassKey = "textClassKey";

    private ClassSavedInPlayerPrefs dataToSave = new(1, "Monday", ["first", "second"], "Tuesday");

    public void SaveDataInLocal()
    {
        var text = JsonSerializer.Serialize(dataToSave);
        game.SPrefs.SetString(TextClassKey, text);
        game.Log.Info($"Saved String : {text}");
    }

    /// <returns>False if nothing is stored.</returns>
    public bool ReadDataOnLocal()
    {
        var text = game.SPrefs.GetString(TextClassKey);
        game.Log.Info($"Read String : {text}");
        game.Log.Info("Start Parse");
        // Deserialize throws on empty text, so that case is taken out first. A stored JSON null
        // also counts as nothing stored, and the record in memory is then kept.
        var read = text == "" ? null : JsonSerializer.Deserialize<ClassSavedInPlayerPrefs>(text);
        if (read is null) game.Log.Info("Null Data Parse");
        game.Log.Info("Parse Complete");
        dataToSave = read ?? dataToSave;
        return read is not null;
    }

    private sealed record ClassSavedInPlayerPrefs(
        int offerType, string VIPOfferPurchaseDay, List<string> OfferPurchasedIDs, string lastDailyRewardCollectedDayTime);
}
