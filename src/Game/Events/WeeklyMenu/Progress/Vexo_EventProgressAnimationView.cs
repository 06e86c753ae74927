using System.Numerics;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>Shows a rising picture and amount at the place where an event's goal was collected.</summary>
public sealed partial class Vexo_EventProgressAnimationView : Node
{
    private const int defaultGenerationCount = 3;

    /// <summary>The animated goals. The constructor adds those that the events count.</summary>
    public List<Vexo_EventAnimationObjectData> playAnimationOnTargets { get; } = [];

    private readonly Ui ui;
    private readonly List<Vexo_EventProgressAnimationObject> generatedEventProgressAnimationObjects = [];

    public Vexo_EventProgressAnimationView(Ui ui, Vexo_EventsStarterController events)
    {
        this.ui = ui;
        Pivot = TopLeft;
        Clock = ui.Stage.Clocks.Real;
        for (var i = 0; i < defaultGenerationCount; i++) Generate();
        foreach (var rules in events.AllMyEventsGameObject)
            if (rules.CountedGoal is { } goal) playAnimationOnTargets.Add(new(goal));
    }

    /// <summary>Shows the progress of an animated goal. Other goals are ignored.</summary>
    public void OnPlayClaimAnimation(EventProgressData progress, Vector2 place)
    {
        var (goal, amount) = progress;
        var entries = playAnimationOnTargets.FindAll(entry => entry.eventGoalTargets.Contains(goal));
        if (entries.Count == 0) return;
        foreach (var entry in entries) amount *= entry.FetchMultiplier?.Invoke(goal) ?? 1;
        // The entry that was added last chooses the picture.
        Rise(entries[^1].Picture, new(goal, amount), place);
    }

    private Vexo_EventProgressAnimationObject Generate()
    {
        var popUp = Add(new Vexo_EventProgressAnimationObject(ui) { IsVisible = false });
        generatedEventProgressAnimationObjects.Add(popUp);
        return popUp;
    }

    private void Rise(string? picture, EventProgressData progress, Vector2 place)
    {
        var popUp = generatedEventProgressAnimationObjects.Find(one => !one.IsVisible) ?? Generate();
        var art = picture is null ? ui.Art.GetTargetSpirteForCollection(progress.SelectProgressType) : ui.Art[picture];
        popUp.Rise(art, progress.Amount, ToLocal(place));
    }
}
