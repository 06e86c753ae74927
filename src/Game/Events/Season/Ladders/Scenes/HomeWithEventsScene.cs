/*
 * Fills three ladders part-way, opens the home screen, then adds a level's points and takes the
 * feast's chest, to check that points beyond a step's goal carry over. The ladders advance before
 * the screen opens, so only the later points are left to fly in.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Season;

/// <summary>The home screen with the feast's bar and the events' buttons, after a won level.</summary>
public sealed class HomeWithEventsScene : LadderScene
{
    protected override void Build()
    {
        Game.SPrefs.SetInt(DBKeys.Level, 27);
        App.Plug(new Home.RoomsFeature());
        Plug(EventKeys.SeasonPass, new SeasonPassFeature());
        var feast = Plug(EventKeys.BoosterFeast, new BoosterFeastFeature()).Feast!;
        var rush = Plug(EventKeys.CookRush, new CookRushFeature()).Rush!;
        var hunt = Plug(EventKeys.TaskHunt, new TaskHuntFeature()).Hunt!;
        // Eight claims make the ninth step current, and 0.56 of its goal of 250 gives 140 points.
        AdvanceLadder(feast, steps: 8, shareOfNext: 0.56);
        AdvanceLadder(rush, steps: 2, shareOfNext: 0.62);
        AdvanceLadder(hunt, steps: 3, shareOfNext: 0.6);
        rush.OnParticipationPopUpShowed();
        OpenHome();

        Step("come home from a won level", () =>
        {
            // Unlike the setup, this leaves LastAddedProgress set, so it must precede the
            // animation call.
            feast.AddIntoCollection(150);
            rush.AddIntoCollection(41);
            hunt.AddIntoCollection(8);
            App.Home.Steps!.OnPlayLevelSceneStartAnimationSystem();
        });
        Step("let the sweets land", () => AdvanceTime(1));
        Step("take the feast's reward", TakeChest);
        Step("let the next step come", () => AdvanceTime(2));
        // The feast's step needed 250 points. The player had 140 and won 150 more.
        Expect("surplus points are in the next step", () =>
            feast is { CurrentCompletedSteps: 9, CurrentCollectedAmount: 40 } && !App.Home.Steps!.IsPlaying);
    }
}
