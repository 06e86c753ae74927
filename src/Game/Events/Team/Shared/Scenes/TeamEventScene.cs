using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams.Scenes;

namespace Dornapel.Game.Events.Team.Scenes;

/// <summary>A small scene of a team event, on a day on which the event runs.</summary>
public abstract class TeamEventScene : PeopleScene
{
    protected Vexo_EventsStarterController Events { get; private set; } = null!;

    /// <summary>
    /// Moves the calendar to the event's period, and adds five teammates. Call this first, then give the teammates points, and then let
    /// the player enter.
    /// </summary>
    protected EventPeriod Reach(string eventName)
    {
        // Plugs the features in.
        _ = Community;
        Events = App.Plug(new EventsFeature()).Events!;
        var timer = Events.Store.GetTimerInstance(eventName);
        if (!timer.IsEventIsActive) Game.Calendar.Jump(timer.Next!.Value.Start - Game.Calendar.Now.Date);

        string[] moreNames = ["Ravi", "Odile", "Pip", "Bruno", "Yuki"];
        Mates.AddRange(moreNames.Select((name, i) =>
            new LBUserDetail { ID = name, DisplayName = name, ReachLevel = 90, AvtarPic = 9 + i }));
        return timer.Period!.Value;
    }

    protected void GiveMates(string eventName, params int[] points)
    {
        var period = Events.Store.GetTimerInstance(eventName).Period!.Value;
        foreach (var (mate, count) in Mates.Zip(points)) new Contribution(eventName, period.Id, count, ClubId).WriteInto(mate);
    }

    /// <summary>Opens the event like a press on its button, for a player who has already been invited.</summary>
    protected void OpenEvent(Vexo_BaseTeamEvent rules)
    {
        Await(rules.Refresh());
        rules.OnPanelShown();
        Events.Shown.Single(shown => shown.Rules == rules).UnlockedBtnClick();
    }
}
