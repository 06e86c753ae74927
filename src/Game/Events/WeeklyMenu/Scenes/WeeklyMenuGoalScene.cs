using Dornapel.Game.Events.Framework;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>Coming home after the win that completes the challenge.</summary>
public sealed class WeeklyMenuGoalScene : WeeklyMenuSceneBase
{
    protected override void Build()
    {
        var today = Serve(DayOfWeek.Monday, progress: 21);
        today.AddCheatProgress(11);
        Ui.SceneLayer.Add(App.Home.Make().View);

        Step("come home", () => App.Home.Steps!.OnPlayLevelSceneStartAnimationSystem());
        Expect("the bar still shows what was before the win", () => Feature.Button!.CheckForButtonEnable()?.Progress == 0.7f);
        LetTimePass("see it fly");
        LetTimePass("see the panel open");
        Expect("it begins where the player stood", () => Front<Vexo_WeeklyMenuUIPanel>().progressFillImage.Text == "21/30");
        Step("see it turn", () => PassTime(4));
        Step("try to leave", () => Type(Key.Escape));
        Expect("only Claim is left", () =>
            Ui.Panels is [Vexo_WeeklyMenuUIPanel { progressFillImage.Text: "32/30", Cross.IsVisible: false }]);
        Step("claim", () => Click(Front<Vexo_WeeklyMenuUIPanel>().claimButton));
        Step("take the chest", SkipShows);
        Expect("it is paid, and the home is free", () => Coins == 700 && today.AreRewardsClaimed && App.Home.IsInFront);
    }
}
