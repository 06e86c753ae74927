using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>Tells which of the players on the screen are online. The cloud is asked repeatedly while a screen shows them.</summary>
internal sealed partial class OnlineUsers(SocialData social)
{
    private const double SecondsBetweenChecks = 10;
    private const double SecondsOfInterest = 600;

    private readonly Dictionary<string, double> lastInterestAt = [];
    private HashSet<string> online = [];
    private bool isLookPending;

    private double Now => social.Game.Clocks.Real.Now;

    /// <summary>Whether the player was online at the last check. Also adds them to the next checks.</summary>
    public bool Has(string id)
    {
        if (id == "") return false;
        if (id == social.PlayerId) return social.IsInReach;
        var isNew = !lastInterestAt.ContainsKey(id);
        lastInterestAt[id] = Now;
        if (isNew && !isLookPending) ScheduleLook(0.1);
        return online.Contains(id);
    }

    private void ScheduleLook(double seconds)
    {
        isLookPending = true;
        social.Game.Clocks.Real.After(seconds, () => social.Run(Look()), social.Life);
    }

    private async Task Look()
    {
        foreach (var (id, time) in lastInterestAt.ToList())
            if (Now - time > SecondsOfInterest || !DocumentPath.IsName(id)) lastInterestAt.Remove(id);
        var latest = lastInterestAt.OrderByDescending(each => each.Value).Select(each => each.Key).Take(CallHandler.MaxPlayers).ToList();
        var countBeforeRequest = lastInterestAt.Count;
        var answer = latest.Count == 0 ? new(CloudStatus.Done, []) : await social.Cloud.Online(latest);
        // A single failed request doesn't mean that the players have gone offline.
        var nowOnline = answer.Value?.ToHashSet() ?? (social.IsInReach ? online : []);
        var hasChanged = !nowOnline.SetEquals(online);
        online = nowOnline;
        isLookPending = false;
        // Players who were added meanwhile are looked up at once.
        if (lastInterestAt.Count > 0) ScheduleLook(lastInterestAt.Count > countBeforeRequest ? 0.1 : SecondsBetweenChecks);
        if (hasChanged) social.Game.Vexo_GameDelegates.RaiseOnOnlineUsersCountChange();
    }
}
