using System.Text.Json;
using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// The name of a game, and its last save that this device and the cloud had in common. Every copy in the cloud names the last save of each
/// device that is in it, so what a device has sent counts once, also when the answer was lost.
/// </summary>
/// <param name="aside">The entry of a game that was left here. Null: the store's own.</param>
internal sealed class SaveHistory(SPrefs prefs, UserData data, string? aside = null)
{
    public const string Key = "LastSyncedSave";

    /// <summary>The field of the cloud's copy.</summary>
    public const string Mark = "SavedBy";

    private const string Device = "device", Game = "game", Account = "account", Common = "common";
    private const string Sent = "sent", Number = "number", Save = "save", Others = "others";
    private const int IdLength = 12;
    private const int MostSent = 4;
    private const int MostDevices = 16;
    private const int MostOthers = 3;

    /// <summary>Empty when none is known.</summary>
    public Fields LastCommon => data.Accept(Part(Stored, Common));

    /// <summary>The whole entry.</summary>
    public string Text => aside ?? prefs.GetString(Key);

    private Document Stored => Read(Text);

    /// <summary>The game's name, which is drawn when it is first asked for.</summary>
    public string Name
    {
        get
        {
            if (Stored.Text(Game) == "") Write(new(Stored.ToFields()) { [Game] = NewId() });
            return Stored.Text(Game);
        }
    }

    /// <summary>
    /// The store's game was synced before games had names: it takes its copy's. Two devices of it must not draw two.
    /// </summary>
    public void NameAfter(string copy)
    {
        if (copy != "" && Stored.Text(Game) == "" && LastCommon.Count > 0) Write(new(Stored.ToFields()) { [Game] = copy });
    }

    /// <summary>One of two games goes on as the other, from which it has grown: nobody had played that yet.</summary>
    /// <param name="isPlayed">So it has been somewhere: at other accounts it stays what it is.</param>
    public void Become(string name, Fields fresh, bool isPlayed) => Write(
        new(Stored.ToFields().Where(field => isPlayed || field.Key != Others)) { [Game] = name, [Common] = fresh });

    /// <summary>
    /// What was agreed with one account, also under which name the game goes there, says nothing to another. It waits until the game is
    /// there again.
    /// </summary>
    public void TurnTo(string account)
    {
        var (stored, others) = (Stored, Part(Stored, Others));
        var known = stored.ToFields();
        if (stored.Text(Account, account) is var last && last != account)
        {
            var left = others.ToFields().Where(one => one.Key != last && one.Key != account).TakeLast(MostOthers - 1);
            var agreed = new Fields(known.Where(field => field.Key is Game or Common or Sent));
            known = new(Part(others, account).ToFields()) { [Others] = new Fields([.. left, new(last, agreed)]) };
            known.TryAdd(Game, Name);
        }
        Write(new(known) { [Account] = account, [Device] = stored.Text(Device, NewId()) });
    }

    /// <summary>Null when none is known. A copy with a lower level, unless a tester has set it, has never heard of it.</summary>
    public Fields? CommonWith(Document copy)
    {
        var (stored, mark) = (Stored, Part(copy, Mark));
        var last = stored.Maps(Sent).FirstOrDefault(one => one.Long(Number) == mark.Long(stored.Text(Device)));
        var common = data.Accept(Part(last ?? stored, last is null ? Common : Save));
        var isLower = SaveJoin.LevelOf(copy.Long(DBKeys.Level)) < SaveJoin.LevelOf(common)
            && copy.Text(DBKeys.LevelSetAt) == (common.GetValueOrDefault(DBKeys.LevelSetAt) as string ?? "");
        return common.Count == 0 || isLower ? null : common;
    }

    /// <summary>Notes what is about to be sent, and gives the mark that goes with it.</summary>
    public Fields Send(Document? copy, Fields save)
    {
        var (stored, mark) = (Stored, Part(copy, Mark));
        var (device, sent) = (stored.Text(Device), stored.Maps(Sent));
        var number = sent.Select(one => one.Long(Number)).Append(mark.Long(device)).Max() + 1;
        // However many have been lost since, the one that is there stays known.
        var there = sent.Where(one => one.Long(Number) == mark.Long(device));
        var later = sent.Where(one => one.Long(Number) > mark.Long(device)).TakeLast(MostSent - 2);
        Write(new(stored.ToFields())
        {
            [Sent] = there.Concat(later).Select(one => one.ToFields()).Append(new() { [Number] = number, [Save] = save }).ToList(),
        });
        // Were this lost in a power cut, what is on its way would count twice.
        prefs.Save();
        var others = mark.ToFields().Where(one => one.Key != device && one.Key != Game).TakeLast(MostDevices - 1);
        return new([new(Game, stored.Text(Game)), .. others, new(device, number)]);
    }

    /// <summary>The cloud has all of this save.</summary>
    public void Agree(Fields save)
    {
        var stored = Stored.ToFields();
        stored.Remove(Sent);
        stored[Common] = save;
        Write(stored);
    }

    /// <summary>The entry of a store that is filled from a copy.</summary>
    public string Of(Document copy, Fields save, string account) => new Fields
    {
        [Account] = account,
        [Device] = Stored.Text(Device, NewId()),
        [Game] = NameIn(copy),
        [Common] = save,
    }.ToJson().GetRawText();

    public static string NameIn(Document? copy) => Part(copy, Mark).Text(Game);

    /// <summary>The mark of a copy that no device has sent.</summary>
    public static Fields MarkOf(string name) => new() { [Game] = name };

    public static string NewId() => Secrets.New()[..IdLength];

    private static Document Part(Document? whole, string name) => new("", 0, whole is null ? default : whole[name]);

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
