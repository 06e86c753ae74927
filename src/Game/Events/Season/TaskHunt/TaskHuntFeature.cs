using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>The task hunt: a button that shows the current target, and the map behind it.</summary>
public sealed class TaskHuntFeature : IFeature
{
    /// <summary>Null if the file with the figures is broken.</summary>
    public GrannyMissions? Hunt { get; private set; }

    /// <summary>The hunt as the home screen shows it. Null if the file with the figures is broken.</summary>
    public Vexo_MyEventsInitializer? Shown { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (app.Find<EventsFeature>()?.Events is not { } events || app.Game.Figures.Read<GranyMissionData>() is not { } data) return;
        var hunt = new GrannyMissions(events, data);
        Hunt = hunt;
        var shown = events.Show(hunt, new("Task hunt", OpenGrannyMission)
        {
            Card = "season/EventCardTaskHunt",
            PrefersRight = true,
            Button = UpdateProgressStateOnButton,
        });
        Shown = shown;
        shown.AddTesterActions(hunt, amounts: [10, 100]);
        app.Sockets.TesterActions.Add(new(shown.Face.Name, "Go to the last task", hunt.SetGrannyMissionLastReward));

        Popup OpenGrannyMission() => new GranyMissionPopUp(app.Ui, hunt, Shown!);
        SideButtonState? UpdateProgressStateOnButton(SideButtonState state) => state with { Emblem = hunt.Current?.Picture };
    }
}
