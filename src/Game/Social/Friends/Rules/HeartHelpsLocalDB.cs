using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Social.Friends;

/// <summary>The helps that a player has got in the global chat. They are kept here, since the chat forgets.</summary>
public sealed class HeartHelpsLocalDB
{
    private const string HeartHelpsLocalDBKey = nameof(HeartHelpsLocalDB);

    /// <summary>More than the chat can hold: an accepted help is forgotten only long after its message.</summary>
    private const int MostUsed = 300;

    public List<GlobalChatData> savedHeartHelps { get; init; } = [];
    public List<GlobalChatData> usedHeartHelps { get; init; } = [];

    /// <summary>Without a record of his own, a player takes what is his out of the one that was kept for the whole device.</summary>
    public static HeartHelpsLocalDB Load(SPrefs prefs, string player)
    {
        var read = JsonForms.Stored.Read<HeartHelpsLocalDB>(prefs.GetString(Key(player), prefs.GetString(HeartHelpsLocalDBKey))) ?? new();
        foreach (var helps in new[] { read.savedHeartHelps, read.usedHeartHelps }) helps.RemoveAll(help => help?.IsHelpFor(player) != true);
        return read;
    }

    public void Save(SPrefs prefs, string player)
    {
        usedHeartHelps.RemoveRange(0, Math.Max(0, usedHeartHelps.Count - MostUsed));
        prefs.SetString(Key(player), JsonForms.Stored.Write(this));
    }

    private static string Key(string player) => $"{HeartHelpsLocalDBKey}_{player}";
}
