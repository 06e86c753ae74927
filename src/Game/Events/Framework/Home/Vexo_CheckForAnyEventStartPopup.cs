using Dornapel.Game.App;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Framework;

/// <summary>Invites the player to the events that have begun since he last looked, one after the other.</summary>
internal sealed class Vexo_CheckForAnyEventStartPopup(Vexo_EventsStarterController events) : BaseLevelSceneStartAnimation
{
    /// <summary>In one homecoming. The others wait for the next.</summary>
    private const int Most = 3;

    private IEnumerable<ShownEvent> Due => events.Shown.Where(one => one.IsFirstTimeDue);

    public override bool CheckForAnimationPlay() => Due.Any();

    public override void OnPlayAnimation(Action onAnimationOver) =>
        events.App.Game.Clocks.Real.Run(Invite(onAnimationOver), events.App.SceneController.Life);

    private IEnumerable<Wait> Invite(Action done)
    {
        foreach (var one in Due.Take(Most).ToList())
        {
            if (one.IsFirstTimeDue) events.App.Try($"The invitation to {one.Face.Name}", () => one.UnlockedBtnClick());

            // An invitation may lead on to its event, or into a level.
            do yield return Wait.Seconds(0.25);
            while (!events.App.Home.IsInFront);
        }

        done();
    }
}
