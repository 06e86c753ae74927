using Dornapel.Game.App;

namespace Dornapel.Game.Events.Framework;

/// <summary>At each homecoming, invites the player to at most one event that they haven't opened since it began.</summary>
internal sealed class Vexo_CheckForAnyEventStartPopup(Vexo_EventsStarterController events) : BaseLevelSceneStartAnimation
{
    private Vexo_MyEventsInitializer? Due => events.Shown.FirstOrDefault(one => one.IsFirstTimeOpen);

    public override bool CheckForAnimationPlay() => Due is not null;

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver)
    {
        var due = Due!;
        events.App.Game.Log.Debug($"AddEventInAutoOpen:: {due.Rules.EventName}");
        due.UnlockedBtnClick(actionToCallOnAnimationOver);
    }
}
