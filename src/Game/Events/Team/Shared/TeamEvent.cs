using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>
/// Manages the record of a team event: starts it for a period and a team, keeps it up to date, closes it, and pays its rewards.
/// </summary>
public abstract class TeamEvent<T> : Vexo_BaseTeamEvent where T : TeamRecord, new()
{
    public override T? Record => Records.Ended?.Record ?? Running;

    public override bool IsOver => Records.Ended is not null;

    // IsOver is true only until the player has claimed or seen the result.
    public override bool HasClaimAvailable => IsOver || base.HasClaimAvailable;

    public override RewardList PendingRewards => RewardList.Of([.. OldTeamRewards, .. Payable is { } record ? DueOf(record) : []]).Summed();

    protected override bool HasNewsFeedClaim => PendingRewards.Count > 0;

    protected PeriodRecord<T> Records { get; }

    /// <summary>
    /// The current record, or null without a team. A record without a team only remembers what the period has paid the player.
    /// </summary>
    protected T? Running => Records.Current is { TeamId: not "" } record ? record : null;

    /// <summary>Whether the team is too small. A team that has been admitted stays in the event, even if members leave.</summary>
    protected override bool HasTooFewMembers => base.HasTooFewMembers && !IsTeamAdmitted;

    /// <summary>The rank of the best member. The team league counts from 0.</summary>
    protected virtual int FirstRank => 1;

    private bool IsTeamAdmitted => Records.Current is { IsAdmitted: true } record && record.TeamId == TeamId;

    /// <summary>The record that can pay rewards now. A finished period pays nothing until its final standings are known.</summary>
    private T? Payable
    {
        get
        {
            if (Records.Ended is not { } ended) return Running;
            return ended.Record.IsFinal ? ended.Record : null;
        }
    }

    private SharedWork Fetching => field ??= new(Fetch, Game.Log);

    protected TeamEvent(Vexo_EventsStarterController events, SocialData social, string eventName, string? recordKey = null)
        : base(events, social, eventName)
    {
        Records = Keep<T>(HasSomethingToShow, recordKey, TotalProgress);
        Records.KeepsLast = true;
        // Changes from another device are applied at once, or the data waiting to be sent from here would undo them.
        social.LeaderBoardUserDelegates.onUpdateUser.Listen(user =>
        {
            if (user != Me || Running?.TeamId != TeamId) return;
            Game.SPrefs.InOneWrite(() =>
            {
                TakeFromOtherDevices();
                Publish(Running);
            });
        }, social.Life);
    }

    public override void InitializeBasicEvent()
    {
        CheckForTeamChange();
        TakeFromOtherDevices();
        TakeMembers();
        SaveAPIData();
        if (IsLoaded && Social.IsInReach && Records.Ended is { Record.IsFinal: false } && !Fetching.IsUnderWay)
            Game.SPrefs.AfterWrite(() => Refresh().Forget(Game.Log));
    }

    public override void OnPeriodBegan(EventPeriod period)
    {
        // A final record means that a wrong clock had ended the period, which now runs again.
        if (Records.Current is { IsFinal: true }) Records.Change(record => record.IsFinal = false);
    }

    public override void UpdatedMembers() => Game.SPrefs.InOneWrite(() =>
    {
        if (!Game.Calendar.IsServerTimeFatchComplete) return;
        var isNewRecord = CheckForTeamChange();
        TakeFromOtherDevices();
        TakeMembers();
        // Only a new record is sent. If every change from the cloud were answered with a write, two devices of one player would answer
        // each other for ever.
        if (isNewRecord) SaveAPIData();
        else Announce();
    });

    public override Task<bool> Refresh() => Fetching.Join();

    /// <summary>Pays everything that <see cref="Record"/> owes. A finished period is then done, even if it owed nothing.</summary>
    public Granted? ClaimAll()
    {
        if (Payable is not { } record) return null;
        if (DueOf(record) is { Count: > 0 } due) return Game.Rewards.Claim(due, isDue: () => true, MarkAllPaid);
        // This isn't a claim, so the deed that MarkAllPaid sets isn't noted. Without a payment, it could cost the player a reward that
        // waits on another device.
        Game.SPrefs.InOneWrite(MarkAllPaid);
        return null;
    }

    /// <summary>For testers: starts the current period again.</summary>
    public void ClearDataKey() => Game.SPrefs.InOneWrite(() =>
    {
        Records.Delete();
        CheckForTeamChange();
        TakeMembers();
        SaveAPIData();
    });

    /// <summary>Returns the rewards that are earned and not yet collected.</summary>
    protected abstract RewardList DueOf(T record);

    protected abstract void MarkPaid(T record);

    /// <summary>
    /// Copies the marks of paid rewards to a new team's record. Each reward pays a player once in a period, whichever team they are in.
    /// </summary>
    /// <param name="earlier">The record with the previous team, all of it paid.</param>
    protected abstract void RememberPaid(T record, T earlier);

    /// <summary>Returns a number that grows with everything the player does in the event.</summary>
    protected virtual int TotalProgress(T record) => record.OwnPoints;

    /// <summary>Whether the player has taken part. They then see the team's result, even if there is nothing to collect.</summary>
    protected virtual bool HasTakenPart(T record) => record.OwnPoints > 0;

    /// <summary>Returns the points in the event's own fields of a player's record, or null if they are from another period.</summary>
    protected abstract int? LatestPointsOf(LBUserDetail user, EventPeriod period);

    /// <summary>Stores the running record for the next update of the player's record in the cloud. Null clears it.</summary>
    protected abstract void Publish(T? running);

    /// <summary>Updates everything that depends on the record. Called after every change.</summary>
    protected virtual void Recount(T record, EventPeriod period)
    {
    }

    /// <summary>Loads what the event needs besides the team's members. Returns false if that fails.</summary>
    protected virtual Task<bool> LoadOthers(T record, bool isOver) => Task.FromResult(true);

    /// <summary>Applies what the player has done in this period on another device.</summary>
    protected virtual void TakeFromCloud(T record, EventPeriod period)
    {
        // Find compares only the day, but a tester can begin several periods on one day.
        if (Contribution.Find(Me, EventName, period.Id) is { } sent && (sent.Start, sent.TeamId) == (period.Id, record.TeamId))
            record.OwnPoints = Math.Max(record.OwnPoints, sent.Points);
    }

    /// <summary>
    /// Applies the progress from other devices. Call this before adding or sending anything, or a device that is behind would undo that
    /// progress.
    /// </summary>
    protected void TakeFromOtherDevices()
    {
        if (!IsLoaded) return;
        if (Timer.Period is { } period) ChangeRunning(record => TakeFromCloud(record, period));
        if (Records.Ended is { Record.IsFinal: false } ended) ChangeEnded(record => TakeFromCloud(record, ended.Period), ended.Period);
    }

    /// <summary>Returns a player's points for a team in a period, or null if their record doesn't say.</summary>
    protected int? PointsOf(LBUserDetail user, EventPeriod period, string teamId)
    {
        if (Contribution.Find(user, EventName, period.Id) is { } contribution)
            return contribution.TeamId == teamId ? contribution.Points : null;
        if (user.TeamID != teamId || LatestPointsOf(user, period) is not { } points) return null;
        return Math.Clamp(points, 0, Contribution.MaxPoints);
    }

    /// <summary>Whether a teammate's record shows that they have taken part, which is possible only in an admitted team.</summary>
    protected virtual bool HasBegun(LBUserDetail mate, EventPeriod period, string teamId) => PointsOf(mate, period, teamId) > 0;

    /// <summary>
    /// Pays a part of what <see cref="Record"/> owes and marks it as paid, in one write. Returns null if nothing was paid.
    /// </summary>
    /// <param name="due">Returns the rewards, or null if they aren't due. An empty list marks the record without a payment.</param>
    protected Granted? Claim(Func<T, RewardList?> due, Action<T> mark)
    {
        if (Payable is not { } record || due(record) is not { } rewards) return null;
        if (rewards.Count == 0)
        {
            Save(mark);
            return null;
        }

        return Game.Rewards.Claim(rewards, isDue: () => true, () =>
        {
            Game.PaidDeeds.SetDeed(Records.Deed);
            Save(mark);
        });
    }

    /// <summary>Changes <see cref="Record"/>, and sends the change to the team.</summary>
    protected void Save(Action<T> change) => Game.SPrefs.InOneWrite(() =>
    {
        if (Records.Ended is { } ended) ChangeEnded(change, ended.Period);
        else ChangeRunning(change);
        SaveAPIData();
    });

    /// <summary>Changes the running record on this device only. Without a running record, nothing happens.</summary>
    protected void ChangeRunning(Action<T> change)
    {
        if (Running is not { } record || Timer.Period is not { } period) return;
        Apply(change, record, period);
        Records.Set(record);
    }

    /// <summary>Updates the player's record in the cloud. Without a connection, a later check does this.</summary>
    protected void SaveAPIData()
    {
        var running = Running;
        Publish(running);
        Announce();
        if (!IsLoaded) return;
        if (Records.Ended is { } ended) WriteContribution(ended.Record, ended.Period);
        if (Timer.Period is { } period && Timer.IsEventIsUnlocked) WriteContribution(running, period);
        if (Me.HasChanges || running?.OwnPoints > 0)
            Game.SPrefs.AfterWrite(() => Social.UserManager.UpdatedUserIfRequire().Forget(Game.Log));

        void WriteContribution(T? record, EventPeriod recordPeriod) =>
            new Contribution(EventName, recordPeriod.Id, record?.OwnPoints ?? 0, record?.TeamId ?? "").WriteInto(Me);
    }

    protected override void MarkCollected()
    {
        ClearOldTeamRewards();
        if (Payable is not null) MarkAllPaid();
    }

    private void MarkAllPaid()
    {
        Game.PaidDeeds.SetDeed(Records.Deed);
        if (!IsOver) ChangeRunning(MarkPaid);
        else Records.ForgetEnded(MarkPaid);
        SaveAPIData();
    }

    private bool HasSomethingToShow(Dated<T> ended) => DueOf(ended.Record).Count > 0 || HasTakenPart(ended.Record);

    private void ChangeEnded(Action<T> change, EventPeriod period) => Records.ChangeEnded(record => Apply(change, record, period));

    private void Apply(Action<T> change, T record, EventPeriod period)
    {
        change(record);
        Recount(record, period);
        record.SetUsersRank(FirstRank);
    }

    /// <summary>
    /// Starts a new record if the player's team has changed, and returns whether it has. An existing record is replaced only once the
    /// player's data is loaded, because a new device doesn't know the team before that.
    /// </summary>
    private bool CheckForTeamChange()
    {
        if (!IsOffered || Social.PlayerId is not { } id) return false;
        var old = Records.Current;
        var hasChanged = old is null
            ? TeamId != ""
            : IsLoaded && (old.TeamId, old.CurrentUserID) != (TeamId, id);
        if (!hasChanged) return false;

        var own = TeamTournamentUser.Of(IsLoaded ? Me : Social.CurrentUserDataManager.DefaultUser, points: 0) with { UserID = id };
        var record = new T { StartDate = Timer.GetTimeNow.Ticks, CurrentUserID = id, TeamId = TeamId, eventGrpUsers = [own] };
        if (old is not null)
        {
            AddOldTeamRewards(DueOf(old));
            MarkPaid(old);
            RememberPaid(record, old);
        }

        Records.Set(record);
        // This empty change updates everything that depends on the new record.
        ChangeRunning(_ => { });
        return true;
    }

    private void TakeMembers()
    {
        if (!IsLoaded || Social.AllTeams.GetTeamDetail(TeamId) is not { } team) return;
        var mates = team.MemberIds.Where(id => id != Me.ID).Select(Social.AllUsers.GetUserDetail).OfType<LBUserDetail>().ToList();
        Records.Amend((record, period) => TakeLatePoints(mates, record, period));
        if (Timer.Period is not { } runningPeriod) return;
        ChangeRunning(record =>
        {
            var rows = mates.ConvertAll(user => TeamTournamentUser.Of(user, PointsOf(user, runningPeriod, record.TeamId) ?? 0));
            // Teammates have progress only if the team was large enough at some time. The player may have been away then.
            if (!base.HasTooFewMembers || mates.Exists(mate => HasBegun(mate, runningPeriod, record.TeamId))) record.IsAdmitted = true;
            if (!record.IsAdmitted) return;

            // SetMembers keeps the first row of each member, so the last known points count only if a member's own record isn't loaded.
            record.SetMembers(
            [
                TeamTournamentUser.Of(Me, record.OwnPoints), .. rows,
                .. team.MemberIds.Select(record.Find).OfType<TeamTournamentUser>(),
                .. fakeLBUserDetails.Select(user => TeamTournamentUser.Of(user, 0)),
            ]);
        });
    }

    /// <summary>
    /// Adds points that teammates earned offline and sent after the end. These points count even if the player has already seen the result.
    /// Otherwise the player would get less than teammates who look later.
    /// </summary>
    /// <returns>Whether the player now has something to claim, or null if nothing has changed.</returns>
    private bool? TakeLatePoints(List<LBUserDetail> mates, T record, EventPeriod period)
    {
        if (!record.IsFinal || record.TeamId != TeamId) return null;
        var late = mates.ConvertAll(user => TeamTournamentUser.Of(user, PointsOf(user, period, TeamId) ?? 0))
            .FindAll(row => row.Gain > (record.Find(row.UserID)?.Gain ?? 0));
        if (late.Count == 0) return null;
        Apply(_ => record.SetMembers([.. late, .. record.eventGrpUsers]), record, period);
        return DueOf(record).Count > 0;
    }

    private async Task<bool> Fetch()
    {
        if (!await Social.APIHandler.LoadUserAndTeamsIfNotLoaded() || !IsLoaded) return false;
        UpdatedMembers();
        if (Records.Ended is { Record.IsFinal: true }) return true;
        if (Records.Ended is { } ended) return await Close(ended);

        var isComplete = true;
        if (Running is { } running) isComplete = await LoadOthers(running, isOver: false);
        UpdatedMembers();
        return isComplete;
    }

    /// <summary>
    /// Fetches the final standings. If a member's record no longer contains the period, their last known points count. Somebody who has
    /// left the team since the end counts only if their record still contains the period.
    /// </summary>
    private async Task<bool> Close(Dated<T> ended)
    {
        var known = ended.Record;
        var period = ended.Period;
        if (await Social.LoadTeamUsers.FetchUsersOfTeam(known.TeamId) is not { } users) return false;
        var rows = users.ConvertAll(user =>
            TeamTournamentUser.Of(user, PointsOf(user, period, known.TeamId) ?? known.Find(user.ID)?.Gain ?? 0));

        var leavers = known.eventGrpUsers.Where(row => row.UserID != Me.ID && !users.Exists(user => user.ID == row.UserID));
        foreach (var leaver in leavers)
        {
            var found = await Social.UserManager.FetchUser(leaver.UserID);
            if (found.HasFailed) return false;
            if (found.Value is { } user && PointsOf(user, period, known.TeamId) is { } points)
                rows.Add(TeamTournamentUser.Of(user, points));
        }

        var team = await Social.TeamManager.GetTeamFromServerByTeamID(known.TeamId);
        if (team.HasFailed || !await LoadOthers(known, isOver: true)) return false;
        // In the meantime, the player may have signed out, or the record may be gone.
        if (!IsLoaded || Records.Ended?.Period.Id != period.Id) return false;

        Game.SPrefs.InOneWrite(() =>
        {
            // The change below may remove the record, so points that were earned offline have to be sent first.
            SaveAPIData();
            Save(record =>
            {
                record.SetMembers([TeamTournamentUser.Of(Me, record.OwnPoints), .. rows]);
                record.IsFinal = true;
                if (record.eventGrpUsers.Count >= TeamMemeberRequired) record.IsAdmitted = true;
            });
        });
        return true;
    }
}
