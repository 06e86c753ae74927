using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Social.Friends;

/// <summary>The lives that a player has received in the global chat, including the accepted ones.</summary>
public sealed class HeartHelpsLocalDB
{
    private const string HeartHelpsLocalDBKey = nameof(HeartHelpsLocalDB);

    /// <summary>More than the chat can hold, so that an accepted life is forgotten only long after its message is gone.</summary>
    private const int MaxAcceptedLives = 300;

    /// <summary>The lives that the player can still accept.</summary>
    public List<GlobalChatData> savedHeartHelps { get; init; } = [];

    /// <summary>The lives that the player has accepted.</summary>
    public List<GlobalChatData> usedHeartHelps { get; init; } = [];

    /// <summary>
    /// Loads the player's record. If there is none, the player's lives are taken from the old record, which was shared by the whole device.
    /// </summary>
    public static HeartHelpsLocalDB Load(SPrefs prefs, string player)
    {
        var stored = prefs.GetString(Key(player), prefs.GetString(HeartHelpsLocalDBKey));
        var read = JsonForms.Stored.Read<HeartHelpsLocalDB>(stored) ?? new();
        foreach (var helps in new[] { read.savedHeartHelps, read.usedHeartHelps })
            helps.RemoveAll(help => help is null || !help.IsHelpFor(player));
        return read;
    }

    public void Save(SPrefs prefs, string player)
    {
        usedHeartHelps.RemoveRange(0, Math.Max(0, usedHeartHelps.Count - MaxAcceptedLives));
        prefs.SetString(Key(player), JsonForms.Stored.Write(this));
    }

    private static string Key(string player) => $"{HeartHelpsLocalDBKey}_{player}";
}
