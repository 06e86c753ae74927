/*
 * Plays the evening of a won Monday challenge from the home screen to the paid reward. The
 * progress is set first, so that the home screen starts with a win it hasn't shown yet. Its button
 * then animates that progress and opens the panel, which fills its bar and offers the claim.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>Coming home after the win that completes the challenge.</summary>
public sealed class WeeklyMenuGoalScene : WeeklyMenuSceneBase
{
    protected override void Build()
    {
        // Read before the claim, so that the last expectation measures what the claim paid.
        var coins = Coins;
        // In the tests' figures, Monday's target is 30, and the reward 200 coins.
        var today = Serve(DayOfWeek.Monday, progress: 21);
        // Serve has cleared the last added progress, so it is now exactly 11. The button and the
        // panel subtract it from the total: 32 - 11 gives the 21 they start from.
        today.AddCheatProgress(11);
        Ui.SceneLayer.Add(App.Home.Make().View);

        Step("come home", () => App.Home.Steps!.OnPlayLevelSceneStartAnimationSystem());
        Expect("the button still shows the progress before the win", () => Feature.Button!.CheckForButtonEnable()?.Progress == 21 / 30f);
        LetTimePass("see the progress fly to the button");
        LetTimePass("see the panel open");
        Expect("its bar starts at the progress before the win", () => Front<Vexo_WeeklyMenuUIPanel>().progressFillImage.Text == "21/30");
        Step("see the bar fill and Claim appear", () => AdvanceTime(4));
        Step("try to leave", () => Type(Key.Escape));
        // Escape has no effect while the cross is hidden. The count isn't capped at the target.
        Expect("only Claim is left", () =>
            Ui.Panels is [Vexo_WeeklyMenuUIPanel { progressFillImage.Text: "32/30", Cross.IsVisible: false }]);
        Step("claim", () => Click(Front<Vexo_WeeklyMenuUIPanel>().claimButton));
        Step("take the chest", SkipShows);
        Expect("it is paid, and the home is free", () => Coins == coins + 200 && today.AreRewardsClaimed && App.Home.IsInFront);
    }
}
