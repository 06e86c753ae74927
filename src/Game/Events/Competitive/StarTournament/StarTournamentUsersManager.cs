using System.Globalization;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;

namespace Dornapel.Game.Events.Competitive;

/// <summary>
/// Sorts real players into ten weekly groups of about fifty. Each group is a collection with copies of its members' records. A player's
/// <c>StarLeagueID</c> contains the number of the group and the time of joining, in seconds: "3_1736164800".
/// </summary>
public sealed class StarTournamentUsersManager(SocialData social)
{
    public const int Groups = 10;
    public const int GroupSize = 50;

    private Cloud Cloud => social.Game.Cloud;

    private Log Log => social.Game.Log;

    /// <summary>Whether the date is in the current week, which runs from Sunday to Saturday.</summary>
    public bool GetIsInCurrentStarLeagueWeek(DateTime date) => SundayOf(date) == SundayOf(social.Game.Calendar.Now);

    /// <summary>Whether a player with this <c>StarLeagueID</c> joined the group with this number in the current week.</summary>
    public bool CheckIsNewStarLeagueMember(string groupId, int number) => CurrentGroup(groupId) == number;

    /// <summary>Moves the player to the first group with room, starting from this number. If all are full, the group is random.</summary>
    /// <returns>The number of the group, or null if nothing was changed.</returns>
    public async Task<int?> AddStarTournamentUser(LBUserDetail user, int number = 0)
    {
        if (!CanUseGroups(user)) return null;
        for (number = Math.Max(0, number); number < Groups; number++)
        {
            if (await Cloud.Find(new Query(PathOf(number)).Take(GroupSize)) is not { Value: { } members }) return null;
            Log.Debug($"StartColletion[{number}] UsersCount:::: {members.Count}");
            if (members.Count < GroupSize) break;
        }

        if (number >= Groups)
        {
            Log.Debug("Adding in randomly into collection");
            number = social.Game.DiceFor("star groups").Next(Groups);
        }

        var groupId = $"{number}_{social.Now}";
        var copy = user.ToDictionary();
        copy[nameof(user.StarLeagueID)] = groupId;
        List<Write> writes = [Write.Set($"{PathOf(number)}/{user.ID}", copy)];
        if (GroupOf(user.StarLeagueID) is { } oldNumber && oldNumber != number) writes.Add(Write.Delete($"{PathOf(oldNumber)}/{user.ID}"));
        if (!await Move(user, groupId, writes)) return null;

        Log.Debug($"User :: {user.DisplayName} has been added in StarLeagueID :: {number}");
        return number;
    }

    /// <summary>Counts the members of all weeks. A group that can't be read counts as empty.</summary>
    public async Task<int> GetStartTournamentUserCount()
    {
        var total = 0;
        for (var number = 0; number < Groups && social.IsInReach; number++)
        {
            var count = 0;
            var isRead = await Cloud.Walk(PathOf(number), _ =>
            {
                count++;
                return Task.FromResult(true);
            });
            if (!isRead) continue;

            Log.Debug($"StarLeaguesUserList[{number}] ::: userCount {count} ....");
            total += count;
        }

        return total;
    }

    /// <summary>
    /// Returns this week's members of the player's group, most points first. Null if there is no group or it can't be read.
    /// </summary>
    public async Task<List<LBUserDetail>?> FetchStarTournamentUserList(LBUserDetail user)
    {
        if (!CanUseGroups(user)) return null;
        if (CurrentGroup(user.StarLeagueID) is not { } number)
        {
            // The group of an earlier week is forgotten.
            if (DateOf(user.StarLeagueID) is not null) user.StarLeagueID = "";
            return null;
        }

        var found = await Cloud.Find(new Query(PathOf(number)).OrderByDescending("ReachTruck"));
        var members = found.Value?.Select(member => new LBUserDetail(member))
            .Where(member => CheckIsNewStarLeagueMember(member.StarLeagueID, number)).ToList();
        Log.Debug(members is null ? "StarLeaguesUserList doest not fetch!!!"
            : $"StarLeaguesUserList[{number}] ::: {members.Count} has been fetched Sucessfully....");
        return members;
    }

    /// <summary>Updates the player's copy in this week's group, if there is one.</summary>
    public async Task<bool> UpdateStarTournamentUser(LBUserDetail user)
    {
        if (!CanUseGroups(user) || CurrentGroup(user.StarLeagueID) is not { } number) return false;
        var status = await Cloud.Update($"{PathOf(number)}/{user.ID}", user.ToDictionary());
        return LogResult(
            status == CloudStatus.Done, "StarTournamnetUser has been Updated!", "The copy in the star group could not be updated.");
    }

    /// <summary>Removes the player from the group in their record, whatever its week.</summary>
    public async Task<bool> RemoveStarTournamentUser(LBUserDetail user)
    {
        if (!CanUseGroups(user) || GroupOf(user.StarLeagueID) is not { } number) return false;
        var isRemoved = await Move(user, "", [Write.Delete($"{PathOf(number)}/{user.ID}")]);
        return LogResult(
            isRemoved, "StarTournamnet User has been Deleted Sucessfully...", "StarTournamnet User does not Deleted!!!");
    }

    /// <summary>Empties a group. A server allows this only to staff.</summary>
    public async Task<bool> FlusStarTournamentUserList(int number) => social.IsInReach && await Cloud.Walk(PathOf(number), member =>
        social.Change(async change =>
        {
            var path = DocumentPaths.GetLBUserData(member.Id);
            var record = await change.Read(path);
            // The member may be in another group by now.
            var isStillHere = GroupOf(record?.Text(nameof(LBUserDetail.StarLeagueID)) ?? "") == number;
            if (isStillHere) change.Update(path, GroupField(""));
            change.Delete($"{PathOf(number)}/{member.Id}");
        }));

    public async Task<bool> FlusAllStarTournamentUserList()
    {
        var isDone = true;
        for (var number = 0; number < Groups; number++) isDone &= await FlusStarTournamentUserList(number);
        return isDone;
    }

    private static string PathOf(int number) => DocumentPaths.GetLBStartTournamentUsers(number);

    private static Fields GroupField(string groupId) => new() { [nameof(LBUserDetail.StarLeagueID)] = groupId };

    private static int SundayOf(DateTime date) => DateOnly.FromDateTime(date).DayNumber - (int)date.DayOfWeek;

    private static int? GroupOf(string groupId) =>
        groupId.Split('_') is [var first, _, ..] && int.TryParse(first, out var number) && number is >= 0 and < Groups ? number : null;

    private static DateTime? DateOf(string groupId)
    {
        if (groupId.Split('_') is not [_, var date, ..]) return null;
        if (uint.TryParse(date, out var seconds)) return DateTime.UnixEpoch.AddSeconds(seconds);
        // The time may also be a date, as in "3_2025-01-05".
        return DateTime.TryParse(date, CultureInfo.InvariantCulture, out var parsed) ? parsed : null;
    }

    /// <summary>Returns the number of the group, or null if it isn't from this week.</summary>
    private int? CurrentGroup(string groupId)
    {
        if (DateOf(groupId) is { } date) return GetIsInCurrentStarLeagueWeek(date) ? GroupOf(groupId) : null;
        if (groupId.Split('_') is [_, var part, ..]) Log.Debug($"Cant Format Date : {part}");
        return null;
    }

    private bool LogResult(bool isDone, string done, string failed)
    {
        Log.Debug(isDone ? done : failed);
        return isDone;
    }

    private bool CanUseGroups(LBUserDetail user) => social.IsInReach && !string.IsNullOrWhiteSpace(user.ID);

    // The groups and the record change in one write, so that they always agree.
    private async Task<bool> Move(LBUserDetail user, string groupId, List<Write> writes)
    {
        var status = await Cloud.Commit([.. writes, Write.Update(DocumentPaths.GetLBUserData(user.ID), GroupField(groupId))]);
        if (status != CloudStatus.Done) return false;
        user.StarLeagueID = groupId;
        return true;
    }
}
