using System.Text.Json;
using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// The name of a saved game, and the last save that this device and the cloud had in common, with its <see cref="SaveMark"/>. With these,
/// every change that a device sends counts only once, even if the cloud's answer was lost.
/// </summary>
/// <param name="aside">The history of a game that was put aside. Null for the current game, whose history is in the store.</param>
internal sealed class SaveHistory(SPrefs prefs, UserData data, string? aside = null)
{
    public const string Key = "LastSyncedSave";

    private const string Device = "device", Game = "game", Account = "account", Common = "common";
    private const string Sent = "sent", Number = "number", Save = "save", Others = "others";
    private const int IdLength = 12;
    private const int MaxSent = 4;
    private const int MaxOthers = 3;

    /// <summary>The last save in common with the cloud. Empty when none is known.</summary>
    public Fields LastCommon => data.Accept(Part(Stored, Common));

    /// <summary>The whole history, as it is stored.</summary>
    public string Text => aside ?? prefs.GetString(Key);

    private Document Stored => Read(Text);

    /// <summary>The highest number that this device has given to a save.</summary>
    private long LastNumber => Stored.Maps(Sent).Select(one => one.Long(Number)).Append(CommonMark.NumberOf(Stored.Text(Device))).Max();

    private SaveMark CommonMark => SaveMark.In(Stored) with { Game = Stored.Text(Game) };

    /// <summary>The name of the saved game. The first access creates it.</summary>
    public string Name
    {
        get
        {
            if (Stored.Text(Game) == "") Write(new(Stored.ToFields()) { [Game] = NewId() });
            return Stored.Text(Game);
        }
    }

    /// <summary>
    /// Takes over the name of the cloud's copy, for a game that was synced before games had names. Otherwise two devices with the same game
    /// would create different names.
    /// </summary>
    public void NameAfter(string copyName)
    {
        if (copyName != "" && Stored.Text(Game) == "" && LastCommon.Count > 0) Write(new(Stored.ToFields()) { [Game] = copyName });
    }

    /// <summary>Makes this game the continuation of another one.</summary>
    /// <param name="fresh">The save from which this game and the other one have grown.</param>
    /// <param name="isPlayed">Whether this game was played. If so, it keeps its entries for other accounts.</param>
    /// <param name="folderAccount">As in <see cref="TurnTo"/>.</param>
    public void Become(string name, Fields fresh, bool isPlayed, string folderAccount)
    {
        // The other folders still know the game by its old name.
        if (isPlayed && LastCommon.Count > 0) SwitchTo(folderAccount);
        Write(new(Stored.ToFields().Where(field => field.Key is Account or Device || (isPlayed && field.Key == Others)))
        {
            [Game] = name,
            [Common] = fresh,
            [SaveMark.Key] = SaveMark.New(name),
        });
    }

    /// <summary>
    /// Switches to the entries for this account, such as the saved game's name there. The entries for the last few accounts are kept, in
    /// case the player returns to one of them.
    /// </summary>
    /// <param name="folderAccount">
    /// The name of the account in this folder only. It has entries of its own if the game got another name there.
    /// </param>
    public void TurnTo(string account, string folderAccount)
    {
        var hasOwnEntries = Stored.Text(Account) == folderAccount || Part(Stored, Others).Has(folderAccount);
        SwitchTo(hasOwnEntries ? folderAccount : account);
    }

    private void SwitchTo(string account)
    {
        var stored = Stored;
        var others = Part(Stored, Others);
        var entries = stored.ToFields();
        var lastAccount = stored.Text(Account, account);
        if (lastAccount != account)
        {
            // Leaves a place for the last account.
            var earlier = others.ToFields().Where(one => one.Key != lastAccount && one.Key != account).TakeLast(MaxOthers - 1);
            var lastEntries = new Fields(entries.Where(field => field.Key is Game or Common or SaveMark.Key or Sent));
            entries = new(Part(others, account).ToFields()) { [Others] = new Fields([.. earlier, new(lastAccount, lastEntries)]) };
            // With a new account, the game keeps its name.
            entries.TryAdd(Game, Name);
        }
        Write(new(entries) { [Account] = account, [Device] = stored.Text(Device, NewId()) });
    }

    /// <summary>
    /// Adds deeds to the save for whatever it has earned or spent without one since the last common save, for instance by using a booster.
    /// With these deeds, two saves can be joined even if their common save is lost.
    /// </summary>
    public void CompleteDeeds(Document? copy, Fields save)
    {
        if (!Stored.Has(SaveMark.Key)) return;
        // If the cloud has a higher number than this device has given, another device has the same id, from a copied data folder.
        if (SaveMark.In(copy).NumberOf(Stored.Text(Device)) > LastNumber) Write(new(Stored.ToFields()) { [Device] = NewId() });
        if (LastCommon is not { Count: > 0 } common) return;
        var wereAdded = PaidDeeds.AddMissingDeeds(data.Rows, common, save, Stored.Text(Device));
        if (wereAdded && aside is null) prefs.SetString(PaidDeeds.Key, (string)save[PaidDeeds.Key]!);
    }

    /// <summary>
    /// Returns the last save that this device and the copy have in common. Null if none is known, and empty if it is lost.
    /// </summary>
    public Fields? CommonWith(Document copy)
    {
        var stored = Stored;
        var copyMark = SaveMark.In(copy);
        var common = LastCommon;
        var arrivedNumber = copyMark.NumberOf(stored.Text(Device));
        if (stored.Maps(Sent).FirstOrDefault(one => one.Long(Number) == arrivedNumber) is { } arrived)
            return data.Accept(Part(arrived, Save));
        if (common.Count == 0) return null;
        if (!stored.Has(SaveMark.Key)) return GuessCommonWith(copy);
        if (!copyMark.Lacks(CommonMark)) return common;
        // The cloud was set back to an older save. That one is then the common save, unless another device has changed it since.
        return CommonMark.Lacks(copyMark) ? [] : data.Accept(copy);
    }

    /// <summary>Stores what is about to be sent, and returns the mark to send with it.</summary>
    public Fields StoreSent(Document? copy, Fields save)
    {
        var stored = Stored;
        var mark = SaveMark.In(copy);
        var device = stored.Text(Device);
        var sent = stored.Maps(Sent);
        var number = Math.Max(Math.Max(LastNumber, CommonMark.Highest), mark.Highest) + 1;
        // Always keeps the save that the cloud has now. The new save needs a place too, and the rest are for saves sent in between.
        var inCloud = sent.Where(one => one.Long(Number) == mark.NumberOf(device));
        var later = sent.Where(one => one.Long(Number) > mark.NumberOf(device)).TakeLast(MaxSent - 2);
        Write(new(stored.ToFields())
        {
            [Sent] = inCloud.Concat(later).Select(one => one.ToFields()).Append(new() { [Number] = number, [Save] = save }).ToList(),
        });
        // If a power cut lost this entry, the save on its way would count twice.
        prefs.Save();
        return CommonMark.Join(mark).With(device, number).ToFields();
    }

    /// <summary>Stores this save as the last common one, because the cloud has all of it.</summary>
    /// <param name="isWhole">Whether the save also contains everything in the copy. If not, only this device's number is updated.</param>
    public void Agree(Fields save, Document copy, bool isWhole)
    {
        var stored = Stored;
        var joinedMark = CommonMark.Join(SaveMark.In(copy));
        var device = stored.Text(Device);
        var agreed = stored.ToFields();
        agreed.Remove(Sent);
        agreed[Common] = save;
        agreed[SaveMark.Key] = (isWhole ? joinedMark : CommonMark.With(device, joinedMark.NumberOf(device))).ToFields();
        Write(agreed);
    }

    /// <summary>Returns the history for a store that is filled from the cloud's copy.</summary>
    public string Of(Document copy, Fields save, string account) => new Fields
    {
        [Account] = account,
        [Device] = Stored.Text(Device, NewId()),
        [Game] = SaveMark.In(copy).Game,
        [Common] = save,
        [SaveMark.Key] = SaveMark.In(copy).ToFields(),
    }.ToJson().GetRawText();

    public static string NewId() => Secrets.New()[..IdLength];

    /// <summary>Guesses the last common save if an earlier version of the game has stored the history without a mark.</summary>
    private Fields? GuessCommonWith(Document copy)
    {
        var common = LastCommon;
        // A copy with a lower level doesn't contain the common save, unless a tester has set the level.
        var isLower = SaveJoin.LevelOf(copy.Long(DBKeys.Level)) < SaveJoin.LevelOf(common)
            && copy.Text(DBKeys.LevelSetAt) == (common.GetValueOrDefault(DBKeys.LevelSetAt) as string ?? "");
        return isLower ? null : common;
    }

    private static Document Part(Document whole, string name) => new("", 0, whole[name]);

    private static Document Read(string text)
    {
        try
        {
            return new("", 0, JsonElement.Parse(text is ['{', ..] ? text : "{}"));
        }
        catch (JsonException)
        {
            return new("", 0, default);
        }
    }

    private void Write(Fields stored)
    {
        var text = stored.ToJson().GetRawText();
        if (aside is null) prefs.SetString(Key, text);
        else aside = text;
    }
}
