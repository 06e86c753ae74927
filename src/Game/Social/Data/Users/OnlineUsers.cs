using Dornapel.Platform.Online;

namespace Dornapel.Game.Social.Data;

/// <summary>
/// Who has a live link just now, of those whom somebody shows. The cloud is asked again and again while they are looked at.
/// </summary>
internal sealed partial class OnlineUsers(SocialData social)
{
    private const double SecondsBetweenLooks = 10;
    private const double SecondsOfInterest = 600;

    private readonly Dictionary<string, double> asked = [];
    private HashSet<string> online = [];
    private bool isLooking;

    private double Now => social.Game.Clocks.Real.Now;

    public bool Has(string id)
    {
        if (id == "" || id == social.PlayerId) return id != "" && social.IsInReach;
        var isNew = !asked.ContainsKey(id);
        asked[id] = Now;
        if (isNew && !isLooking) LookIn(0.1);
        return online.Contains(id);
    }

    private void LookIn(double seconds)
    {
        isLooking = true;
        social.Game.Clocks.Real.After(seconds, () => social.Run(Look()), social.Life);
    }

    private async Task Look()
    {
        foreach (var (id, time) in asked.ToList())
            if (Now - time > SecondsOfInterest || !DocumentPath.IsName(id)) asked.Remove(id);
        var latest = asked.OrderByDescending(each => each.Value).Select(each => each.Key).Take(Desk.MostPlayers).ToList();
        var count = asked.Count;
        var answer = latest.Count == 0 ? new(CloudStatus.Done, []) : await social.Cloud.Online(latest);
        // One answer that fails says nothing about the others.
        var now = answer.Value?.ToHashSet() ?? (social.IsInReach ? online : []);
        var isOther = !now.SetEquals(online);
        online = now;
        isLooking = false;
        // Who has been asked for meanwhile need not wait.
        if (asked.Count > 0) LookIn(asked.Count > count ? 0.1 : SecondsBetweenLooks);
        if (isOther) social.Game.Vexo_GameDelegates.RaiseOnOnlineUsersCountChange();
    }
}
