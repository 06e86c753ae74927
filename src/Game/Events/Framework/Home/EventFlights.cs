using Dornapel.Game.App;

namespace Dornapel.Game.Events.Framework;

/// <summary>On coming home, what the last level has brought all events appears at once, and jumps to their buttons one by one.</summary>
internal sealed class EventFlights(Vexo_EventsStarterController events) : BaseLevelSceneStartAnimation
{
    // What can't be finished any more has no use for them, unless they have filled something.
    private IEnumerable<Vexo_MyEventsInitializer> Due =>
        events.Shown.Where(one => one.Rules.LastAddedProgress > 0 && (!one.IsShut || one.Rules.HasClaimAvailable));

    public override int Panels => 0;

    public override bool CheckForAnimationPlay() => Due.Any();

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver) =>
        events.App.Ui.ItemMover.PlayTrophiesCollectAnimation([.. Due.Select(one => one.Points())], actionToCallOnAnimationOver);
}
