/*
 * Shows a short pop-up of a picture and an amount when a goal is collected. Both
 * OnPlayClaimAnimation overloads look for the goal in playAnimationOnTargets and pass on to Rise,
 * which fills a hidden row and animates it. A row's visibility marks it as busy, so hiding it at
 * the end makes it free again.
 */
using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Framework;

/// <summary>Lets a picture and an amount rise from where an event's goal was collected.</summary>
public sealed class Vexo_EventProgressAnimationView : Node
{
    private const int defaultGenerationCount = 3;
    private const float hightChangeForAnimation = 170;
    private const double hightChangeTime = 0.9;

    /// <summary>The events that count a goal stand here from the start.</summary>
    public List<Vexo_EventAnimationObjectData> playAnimationOnTargets { get; } = [];

    private readonly Ui ui;

    public Vexo_EventProgressAnimationView(Ui ui, Vexo_EventsStarterController events)
    {
        (this.ui, Pivot, Clock) = (ui, default, ui.Stage.Clocks.Real);
        for (var i = 0; i < defaultGenerationCount; i++) Generate();
        // Reads CountedGoal once, so an event added later, or one whose goal changes, needs its
        // own entry in the list.
        foreach (var one in events.AllMyEventsGameObject)
            if (one.CountedGoal is { } goal) playAnimationOnTargets.Add(new(goal));
    }

    /// <summary>Nothing rises for a goal that no event counts.</summary>
    public void OnPlayClaimAnimation(EventGoalTarget goal, int amount, Vector2 place)
    {
        var entries = playAnimationOnTargets.FindAll(entry => entry.eventGoalTargets.Contains(goal));
        if (entries.Count == 0) return;
        // The multipliers of matching entries combine: 2 with multipliers 2 and 3 becomes 12. An
        // entry without one counts as 1.
        foreach (var entry in entries) amount *= entry.FetchMultiplier?.Invoke(goal) ?? 1;
        // The last matching entry decides the picture; null falls back to the goal's usual one.
        Rise(entries[^1].Picture, goal, amount, place);
    }

    /// <summary>The plain amount with the usual picture, from the middle of a node.</summary>
    public void OnPlayClaimAnimation(EventGoalTarget goal, int amount, Node target)
    {
        if (playAnimationOnTargets.Exists(entry => entry.eventGoalTargets.Contains(goal)))
            Rise(null, goal, amount, target.ToSurface(target.Size / 2));
    }

    private Row Generate() => Add(new Row(Gap.Tiny) { IsVisible = false });

    private void Rise(string? picture, EventGoalTarget goal, int amount, Vector2 place)
    {
        // With all rows busy, a new one is added and kept for reuse.
        var popUp = Children.OfType<Row>().FirstOrDefault(one => !one.IsVisible) ?? Generate();
        var art = picture is null ? ui.Art.GetTargetSprite(goal) : ui.Art[picture];
        popUp.Refill(new Sprite(art) { Size = new(96) }, ui.Heading($"x{amount}"));
        (popUp.Place, popUp.Opacity, popUp.Scale, popUp.IsVisible) = (ToLocal(place), 0, 0, true);
        popUp.Begin().GrowThrough([(1.2f, 0.2), (1, 0.2)]);
        // Opacity climbs over the first fifth and falls over the last: t = 0.1 gives 0.5, and 0.2
        // to 0.8 gives 1.
        popUp.Begin().MoveBy(0, -hightChangeForAnimation, hightChangeTime)
            .Change(hightChangeTime, t => popUp.Opacity = (float)Math.Min(1, 5 * Math.Min(t, 1 - t)), AutoEase.Linear)
            .Then(() => popUp.IsVisible = false);
    }
}
