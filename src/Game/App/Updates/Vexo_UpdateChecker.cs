using Dornapel.Platform.Storage;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.App;

/// <summary>Knows whether a newer version is out, and whether this one is newer than the last that the player was thanked for.</summary>
public sealed class Vexo_UpdateChecker(GameRoot game, UpdateData data)
{
    private const string LatestVersion = nameof(LatestVersion);

    public bool isUpdateAvalible { get; private set; }

    public int levelsWinsAfterOpen { get; private set; }

    public bool IsPromptDue => isUpdateAvalible
        && (!data.ShowNormalUpdatePanel || prompts == 0 || (prompts == 1 && levelsWinsAfterOpen >= data.AllowLevel));

    // Only a step up pays, or going back and forth between two versions would.
    public bool IsRewardDue => IsNewer(Running, than: game.SPrefs.GetString(DBKeys.lastGameVersion)) && !game.PaidDeeds.IsDone(Deed);

    private string Running => game.Options.Version;

    /// <summary>The player updates each of his devices, and is thanked once.</summary>
    private string Deed => PaidDeeds.Of(DBKeys.lastGameVersion, Running);

    private int prompts;

    public void Start()
    {
        if (Parse(game.SPrefs.GetString(DBKeys.lastGameVersion)) is null) Acknowledge();
        game.Vexo_GameDelegates.onLevelWin.Listen(() => levelsWinsAfterOpen++);
        game.Cloud.OnlineChanged += CheckIfUpdateAvalible;
        game.Resumed.Listen(CheckIfUpdateAvalible);
        CheckIfUpdateAvalible();
    }

    /// <summary>A server's configuration is asked too: it is newer than the one beside the game.</summary>
    public void CheckIfUpdateAvalible()
    {
        if (game.InternetConnection.IsInternetOff) return;
        Compare(game.RemoteConfiguration.Values);
        if (game.Cloud.IsRemote) AskTheServer().Forget(game.Log);
    }

    public void NotePrompt() => prompts = levelsWinsAfterOpen >= data.AllowLevel ? 2 : 1;

    public Granted? GiveReward() => game.Rewards.Claim(data.Reward, () => IsRewardDue, () =>
    {
        game.PaidDeeds.Name(Deed);
        Acknowledge();
    });

    private static bool IsNewer(string version, string than) => Parse(version) is { } one && Parse(than) is { } other && one > other;

    // 1.2 and 1.2.0 are the same.
    private static Version? Parse(string text) =>
        Version.TryParse(text, out var version) ? new(version.Major, version.Minor, Math.Max(0, version.Build)) : null;

    private void Acknowledge() => game.SPrefs.SetString(DBKeys.lastGameVersion, Running);

    private void Compare(GameConfigManager values)
    {
        var latest = $"{values.GetVersionConfiguration(LatestVersion)}";
        if (isUpdateAvalible || !IsNewer(latest, than: Running)) return;
        isUpdateAvalible = true;
        game.Log.Debug($"Available update: {latest}");
    }

    private async Task AskTheServer()
    {
        // Whoever takes the switches from the same file says when it can't be read.
        if (await game.Cloud.Fetch(RemoteConfiguration.File) is { IsThere: true, Value: { } file })
            Compare(new(file.ToText(), Log.Silent));
    }
}
