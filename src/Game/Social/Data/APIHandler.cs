using Dornapel.Game.Foundation;

namespace Dornapel.Game.Social.Data;

/// <summary>The switches and counts of everything shared, and the load that every screen with other players waits for.</summary>
public sealed partial class APIHandler(SocialData social)
{
    public const int MaxPlayersCountForTeam = Globalvariables.PlacesInTeam;
    public const int memberRequirementForTeamEvents = 5;

    /// <summary>Rows of a leaderboard of players: of the day, the week, all time or an event, near or far.</summary>
    public const int LeaderBoardUsersCount = 50;

    public const int LeaderBoardTeamCount = 25;

    private const double Patience = 10;

    /// <summary>Nothing is shared yet, and the screens say so.</summary>
    public bool IsCommingSoon { get; set; } = social.Game.GameConfigManager.GetBoolConfiguration("Social.IsComingSoon", false);

    public bool IsLoadedUsersAndTeams => social.AllUsers.isUsersLoaded && social.AllTeams.isTeamsLoaded;

    /// <summary>The members of the player's team are changing: screens wait with their refresh.</summary>
    public bool isFetching => social.TeamMembership.IsBusy;

    /// <summary>The player is leaving his team of his own will.</summary>
    public bool IsUserLeaveTeam { get; internal set; }

    public string GetDeviceUniqueID => social.Game.Options.ReadMachine().Id;

    /// <summary>Covers the screen while a load is waited for, until the answer is disposed of.</summary>
    internal Func<IDisposable?> ShowLoading { get; set; } = () => null;

    private bool IsWhole => IsLoadedUsersAndTeams && (social.PlayerId is null || social.CurrentUser.IsCurrentUserLoaded);

    private SharedWork Load => field ??= new(RunSteps, social.Game.Log);

    /// <summary>
    /// Loads the player's record, the leaderboards, the teams and the player's team mates, and keeps them current from then on.
    /// Done at once when all is there; who asks during a load waits for the same one. False: try again later.
    /// </summary>
    public async Task<bool> LoadUserAndTeamsIfNotLoaded(bool canShowLoading = false)
    {
        if (!Load.IsUnderWay && IsWhole) return true;
        if (!social.IsInReach) return false;
        using var cover = canShowLoading ? ShowLoading() : null;
        return await Load.Join();
    }

    /// <summary>For who deletes his data: what he had shared before goes too, though nothing is shared at present.</summary>
    public async Task<bool> Delete(Func<Task<bool>> delete)
    {
        if (!IsCommingSoon) return await delete();
        IsCommingSoon = false;
        try
        {
            return social.PlayerId is { } id && ((await social.UserManager.FetchUser(id)).IsMissing || await delete());
        }
        finally
        {
            IsCommingSoon = true;
        }
    }

    /// <summary>Takes this device's mark off the player's record.</summary>
    public async Task SetCurrentDeviceIDNull()
    {
        var user = social.CurrentUser.User;
        if (user.LoggedInDeviceID == "" || user.LoggedInDeviceID != GetDeviceUniqueID) return;
        user.LoggedInDeviceID = "";
        await social.UserManager.UpdateUserToServer(user);
    }

    /// <summary>False when the cloud has gone out of reach, or has taken too long.</summary>
    internal async Task<bool> Until(Func<bool> isSo)
    {
        var clock = social.Game.Clocks.Real;
        var latest = clock.Now + Patience;
        await clock.WaitUntil(() => isSo() || !social.IsInReach || clock.Now >= latest, sleep: 10);
        return isSo();
    }

    private async Task<bool> RunSteps()
    {
        if (!await InitCloud() || !await CheckAndLoadCurrentUserIfNotLoaded()) return false;
        var users = social.AllUsersListener.UsersListening();
        var teams = social.AllTeamsListener.TeamsListening();
        if (!await users | !await teams) return false;
        // He may have signed in meanwhile.
        if (!await CheckAndLoadCurrentUserIfNotLoaded() || !await LoadCurrentTeamUsersOfTeamsIfNotLoaded()) return false;
        await social.UserManager.UpdatedUserIfRequire();
        social.AllUsers.isUsersLoaded = social.AllTeams.isTeamsLoaded = true;
        social.Game.Vexo_GameDelegates.RaiseOnLeaderboardUserDataParsed();
        return true;
    }

    /// <summary>What the player writes says when, and the server takes no other time than its own. False when it can't be had.</summary>
    internal async Task<bool> FetchTime()
    {
        var calendar = social.Game.Calendar;
        if (!calendar.IsInDoubt) return true;
        calendar.FetchServerTime();
        return await Until(() => !calendar.IsInDoubt);
    }

    private async Task<bool> InitCloud()
    {
        _ = social.Game.CloudInit.Init();
        return await Until(() => social.Game.CloudInit.IsInitDone) && await FetchTime();
    }

    private Task<bool> LoadCurrentTeamUsersOfTeamsIfNotLoaded() => social.LoadTeamUsers.LoadUsersOfTeam(social.CurrentUser.User.TeamID);

    private async Task<bool> CheckAndLoadCurrentUserIfNotLoaded() =>
        social.PlayerId is null || social.CurrentUser.IsCurrentUserLoaded || await social.UserManager.CreateOrUpdateCurrentUserDetails();
}
