using Dornapel.Game.Foundation;

namespace Dornapel.Game.Social.Data;

/// <summary>Switches and limits of the social features, and the loading that every screen with other players waits for.</summary>
public sealed partial class APIHandler(SocialData social)
{
    public const int MaxPlayersCountForTeam = Globalvariables.PlacesInTeam;
    public const int memberRequirementForTeamEvents = 5;

    /// <summary>The number of players in every leaderboard of players.</summary>
    public const int LeaderBoardUsersCount = 50;

    public const int LeaderBoardTeamCount = 25;

    private const double MaxWaitSeconds = 10;
    private const int CheckIntervalMilliseconds = 10;

    /// <summary>Whether the social features are switched off. The screens say that they are coming soon.</summary>
    public bool IsCommingSoon { get; set; } = social.Game.GameConfigManager.GetBoolConfiguration("Social.IsComingSoon", false);

    public bool IsLoadedUsersAndTeams => social.AllUsers.isUsersLoaded && social.AllTeams.isTeamsLoaded;

    /// <summary>Whether the members of the player's team are changing. Screens refresh only after the change.</summary>
    public bool isFetching => social.TeamMembership.IsBusy;

    /// <summary>Whether the player is leaving their team by their own choice.</summary>
    public bool IsUserLeaveTeam { get; internal set; }

    public string GetDeviceUniqueID => social.Game.Options.ReadDevice().Id;

    /// <summary>Covers the screen while something loads, until the returned object is disposed.</summary>
    internal Func<IDisposable?> ShowLoading { get; set; } = () => null;

    private bool IsEverythingLoaded =>
        IsLoadedUsersAndTeams && (social.PlayerId is null || social.CurrentUser.IsCurrentUserLoaded);

    private SharedWork Load => field ??= new(RunSteps, social.Game.Log);

    /// <summary>
    /// Loads the player's record, the leaderboards, the teams and the player's team mates, and keeps them up to date from then on. Returns
    /// at once if everything is loaded. A call during a load waits for that load. Returns false if the load failed; a later call tries
    /// again.
    /// </summary>
    public async Task<bool> LoadUserAndTeamsIfNotLoaded(bool canShowLoading = false)
    {
        if (!Load.IsUnderWay && IsEverythingLoaded) return true;
        if (!social.IsInReach) return false;
        using var cover = canShowLoading ? ShowLoading() : null;
        return await Load.Join();
    }

    /// <summary>
    /// Runs a deletion of the player's shared data. If the social features are switched off, they are on during the deletion, because the
    /// player may have shared something before.
    /// </summary>
    public async Task<bool> Delete(Func<Task<bool>> delete)
    {
        if (!IsCommingSoon) return await delete();
        IsCommingSoon = false;
        try
        {
            if (social.PlayerId is not { } id) return false;
            var user = await social.UserManager.FetchUser(id);
            return user.IsMissing || await delete();
        }
        finally
        {
            IsCommingSoon = true;
        }
    }

    /// <summary>Removes this device's id from the player's record.</summary>
    public async Task SetCurrentDeviceIDNull()
    {
        var user = social.CurrentUser.User;
        if (user.LoggedInDeviceID == "" || user.LoggedInDeviceID != GetDeviceUniqueID) return;
        user.LoggedInDeviceID = "";
        await social.UserManager.UpdateUserToServer(user);
    }

    /// <summary>Waits for a condition. Returns false when the cloud can't be reached or the wait takes too long.</summary>
    internal async Task<bool> Until(Func<bool> condition)
    {
        var clock = social.Game.Clocks.Real;
        var deadline = clock.Now + MaxWaitSeconds;
        await clock.WaitUntil(() => condition() || !social.IsInReach || clock.Now >= deadline, sleep: CheckIntervalMilliseconds);
        return condition();
    }

    private async Task<bool> RunSteps()
    {
        if (!await InitCloud() || !await CheckAndLoadCurrentUserIfNotLoaded()) return false;
        // Players and teams load at the same time.
        var users = social.AllUsersListener.UsersListening();
        var teams = social.AllTeamsListener.TeamsListening();
        var hasUsers = await users;
        var hasTeams = await teams;
        if (!hasUsers || !hasTeams) return false;

        // The player may have signed in meanwhile.
        if (!await CheckAndLoadCurrentUserIfNotLoaded() || !await LoadCurrentTeamUsersOfTeamsIfNotLoaded()) return false;
        await social.UserManager.UpdatedUserIfRequire();
        social.AllTeams.isTeamsLoaded = true;
        social.AllUsers.isUsersLoaded = true;
        social.Game.Vexo_GameDelegates.RaiseOnLeaderboardUserDataParsed();
        return true;
    }

    /// <summary>
    /// Makes sure that the server's time is known, because the server only accepts records with its own time. Returns false if the time
    /// stays unknown.
    /// </summary>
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
