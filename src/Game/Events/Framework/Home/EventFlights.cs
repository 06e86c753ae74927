using Dornapel.Game.App;

namespace Dornapel.Game.Events.Framework;

/// <summary>On coming home, the points that the last level has earned for all events appear together, then fly to their buttons.</summary>
internal sealed class EventFlights(Vexo_EventsStarterController events) : BaseLevelSceneStartAnimation
{
    // Once too few levels are left for an event, its points are shown only if something can be claimed.
    private IEnumerable<Vexo_MyEventsInitializer> Due =>
        events.Shown.Where(one => one.Rules.LastAddedProgress > 0 && (!one.IsShut || one.Rules.HasClaimAvailable));

    public override int Panels => 0;

    public override bool CheckForAnimationPlay() => Due.Any();

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver) =>
        events.App.Ui.ItemMover.PlayTrophiesCollectAnimation([.. Due.Select(one => one.Points())], actionToCallOnAnimationOver);
}
