/*
 * Tries out the loading screen: its percentage, a change of tip on a press, and the look of every
 * tip.
 */
namespace Dornapel.Game.App.Scenes;

public sealed class LoadingScene : AppScene
{
    protected override void Build()
    {
        var screen = Ui.CoverLayer.Add(new StartSceneController(App));
        var fill = screen.loadingTipFill;
        var firstTip = fill.loadingMessageText.Text;
        // 0.649 gives 64.9, which rounding to the nearest number would turn into 65%.
        fill.SetLoadingPercentageText(0.649f);

        Expect("the percentage is rounded down", () => fill.loadingfiller.Text == "64%");
        Step("press anywhere", () => Click(screen));
        // This needs a list with at least two tips.
        Expect("there is another tip", () => fill.loadingMessageText.Text != firstTip);

        // Shows every tip, because the longest ones would hardly ever come up at random.
        var tips = App.Game.Figures.Read<LoadingTips>()!;
        foreach (var tip in tips.LoadingTipsDataBefore20.Concat(tips.LoadingTipsDataAfter20).Concat(tips.MinigameLoadingTips))
            Step(tip, () => fill.loadingMessageText.Words = Ui.Texts[tip]);
    }
}
