using Dornapel.Platform.Storage;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.App;

/// <summary>Knows whether a newer version is available, and whether the player is still owed the reward for the last update.</summary>
public sealed class Vexo_UpdateChecker(GameRoot game, UpdateData data)
{
    private const string LatestVersion = nameof(LatestVersion);

    public bool isUpdateAvalible { get; private set; }

    public int levelsWinsAfterOpen { get; private set; }

    public bool IsPromptDue => isUpdateAvalible
        && (IsUrgent || prompts == 0 || (prompts == 1 && levelsWinsAfterOpen >= data.AllowLevel));

    // Only a newer version pays. Otherwise the player could change between two versions again and again.
    public bool IsRewardDue => IsNewer(Running, than: game.SPrefs.GetString(DBKeys.lastGameVersion)) && !game.PaidDeeds.IsDone(Deed);

    private bool IsUrgent => !data.ShowNormalUpdatePanel;

    private string Running => game.Options.Version;

    /// <summary>The name of the reward among the paid ones, so that a player with several devices gets it only once.</summary>
    private string Deed => PaidDeeds.Of(DBKeys.lastGameVersion, Running);

    private int prompts;

    public void Start()
    {
        // Without a stored version, no later one would count as newer.
        if (Parse(game.SPrefs.GetString(DBKeys.lastGameVersion)) is null) StoreRunningVersion();
        game.Vexo_GameDelegates.onLevelWin.Listen(() => levelsWinsAfterOpen++);
        game.Cloud.OnlineChanged += CheckIfUpdateAvalible;
        game.Resumed.Listen(CheckIfUpdateAvalible);
        CheckIfUpdateAvalible();
    }

    /// <summary>
    /// Looks for a newer version. Also asks the server, whose configuration may be newer than the one that came with the game.
    /// </summary>
    public void CheckIfUpdateAvalible()
    {
        if (game.InternetConnection.IsInternetOff) return;
        Compare(game.RemoteConfiguration.Values);
        if (game.Cloud.IsRemote) AskTheServer().Forget(game.Log);
    }

    /// <summary>Counts a prompt. A prompt after enough wins counts as the second and last one.</summary>
    public void NotePrompt() => prompts = levelsWinsAfterOpen >= data.AllowLevel ? 2 : 1;

    public Granted? GiveReward() => game.Rewards.Claim(data.Reward, () => IsRewardDue, () =>
    {
        game.PaidDeeds.SetDeed(Deed);
        StoreRunningVersion();
    });

    private static bool IsNewer(string version, string than) => Parse(version) is { } one && Parse(than) is { } other && one > other;

    // 1.2 and 1.2.0 are the same.
    private static Version? Parse(string text) =>
        Version.TryParse(text, out var version) ? new(version.Major, version.Minor, Math.Max(0, version.Build)) : null;

    private void StoreRunningVersion() => game.SPrefs.SetString(DBKeys.lastGameVersion, Running);

    private void Compare(GameConfigManager values)
    {
        var latest = $"{values.GetVersionConfiguration(LatestVersion)}";
        if (isUpdateAvalible || !IsNewer(latest, than: Running)) return;
        isUpdateAvalible = true;
        game.Log.Debug($"Available update: {latest}");
    }

    private async Task AskTheServer()
    {
        // An unreadable file is already logged where the remote configuration reads it.
        if (await game.Cloud.Fetch(RemoteConfiguration.File) is { IsThere: true, Value: { } file })
            Compare(new(file.ToText(), Log.Silent));
    }
}
