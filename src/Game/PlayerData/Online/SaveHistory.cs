using System.Text.Json;
using Dornapel.Platform.Online;

namespace Dornapel.Game.PlayerData;

/// <summary>
/// The last save that this device and the cloud had in common. Every copy in the cloud names the last save of each device that is in it,
/// so what a device has sent counts once, also when the answer was lost. It names its game too: another one has taken the place of this
/// device's by the player's own choice.
/// </summary>
/// <param name="aside">The entry of a game that was set aside. Null: the store's own.</param>
internal sealed class SaveHistory(SPrefs prefs, UserData data, string? aside = null)
{
    public const string Key = "LastSyncedSave";

    /// <summary>The field of the cloud's copy.</summary>
    public const string Mark = "SavedBy";

    private const string Device = "device", Game = "game", Common = "common", Sent = "sent", Number = "number", Save = "save";
    private const int IdLength = 12;
    private const int MostSent = 4;
    private const int MostDevices = 16;

    /// <summary>Empty when none is known.</summary>
    public Fields LastCommon => data.Accept(Part(Stored, Common));

    /// <summary>The whole entry.</summary>
    public string Text => aside ?? prefs.GetString(Key);

    private Document Stored => Read(Text);

    /// <summary>The game's name; empty until it has been in the cloud.</summary>
    public string NameOfGame => Stored.Text(Game);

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

    public bool IsOtherGame(Document? copy) =>
        Stored.Text(Game) is not "" and var mine && Part(copy, Mark).Text(Game) is not "" and var its && mine != its;

    public bool IsSameGame(Document? copy) => Stored.Text(Game) is not "" and var mine && Part(copy, Mark).Text(Game) == mine;

    /// <summary>Both name the same game.</summary>
    public static bool AreOneGame(Document one, Document? other) =>
        Part(one, Mark).Text(Game) is not "" and var game && Part(other, Mark).Text(Game) == game;

    /// <summary>Notes what is about to be sent, and gives the mark that goes with it.</summary>
    public Fields Send(Document? copy, Fields save)
    {
        var (stored, mark) = (Stored, Part(copy, Mark));
        var (device, sent) = (stored.Text(Device, NewId()), stored.Maps(Sent));
        var game = new[] { mark.Text(Game), stored.Text(Game), NewId() }.First(name => name != "");
        var number = sent.Select(one => one.Long(Number)).Append(mark.Long(device)).Max() + 1;
        // However many have been lost since, the one that is there stays known.
        var there = sent.Where(one => one.Long(Number) == mark.Long(device));
        var later = sent.Where(one => one.Long(Number) > mark.Long(device)).TakeLast(MostSent - 2);
        Write(new(stored.ToFields())
        {
            [Device] = device,
            [Game] = game,
            [Sent] = there.Concat(later).Select(one => one.ToFields()).Append(new() { [Number] = number, [Save] = save }).ToList(),
        });
        // Were this lost in a power cut, what is on its way would count twice.
        prefs.Save();
        var others = mark.ToFields().Where(one => one.Key != device && one.Key != Game).TakeLast(MostDevices - 1);
        return new([new(Game, game), .. others, new(device, number)]);
    }

    /// <summary>The cloud has all of this save.</summary>
    /// <param name="copy">Names the game to a device that has sent nothing yet.</param>
    public void Agree(Fields save, Document? copy = null)
    {
        var stored = Stored.ToFields();
        if (NameOfGame == "") stored[Game] = NameOfGameIn(copy);
        stored.Remove(Sent);
        stored[Common] = save;
        Write(stored);
    }

    public void Forget() => prefs.DeleteKey(Key);

    /// <summary>The entry of a store that is filled from a copy.</summary>
    public static string Of(Fields mark, Fields save) =>
        new Fields { [Device] = NewId(), [Game] = mark.GetValueOrDefault(Game) ?? "", [Common] = save }.ToJson().GetRawText();

    public static Fields MarkOf(Document? copy) => Part(copy, Mark).ToFields();

    public static string NameOfGameIn(Document? copy) => Part(copy, Mark).Text(Game);

    /// <summary>The mark of a game that takes the place of whatever the cloud has.</summary>
    public static Fields NewGame() => new() { [Game] = NewId() };

    private static string NewId() => Secrets.New()[..IdLength];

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
