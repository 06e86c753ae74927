/*
 * Shows loading progress and a tip drawn from one list, which is chosen at construction by scene
 * and level. The owner drives the bar through SetLoadingPercentageText and asks for the first tip
 * with SetRandomTip, since the text starts empty. Later tips come from touches, until the node's
 * life ends.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>The loading screen's progress bar and tip. A press anywhere shows another tip.</summary>
public sealed class LoadingTipFillComponent : Node
{
    public ProgressBar loadingfiller { get; }

    public Label loadingMessageText { get; }

    private readonly Ui ui;
    /// <summary>
    /// Null if the tips can't be read; SetRandomTip then leaves the text as it is.
    /// </summary>
    private readonly LoadingTipsData? loadingTipsData;

    public LoadingTipFillComponent(GameApp app)
    {
        ui = app.Ui;
        Clock = app.Ui.Stage.Clocks.Real;
        loadingfiller = Add(new ProgressBar(ui.Stage, 820) { Place = new(540, 1696) });
        loadingMessageText = Add(ui.Heading("", 44, Theme.Purple));
        loadingMessageText.Place = new(540, 1818);
        loadingMessageText.Room = new(940, 130);
        if (app.Game.Figures.Read<LoadingTips>() is { } tips) loadingTipsData = new(DecideLoadingTipsData(app, tips));
        SetLoadingPercentageText(0);
        ui.Input.Touched += Touched;
        // Without this, the input would go on calling a component whose life is over.
        Life.AtEnd(() => ui.Input.Touched -= Touched);

        void Touched(System.Numerics.Vector2 place) => SetRandomTip(isPlayAnimation: true);
    }

    /// <param name="percentage">The progress, from 0 to 1.</param>
    public void SetLoadingPercentageText(float percentage)
    {
        loadingfiller.Value = percentage;
        // The cast cuts off the fraction, so 100% appears only once the progress reaches 1.
        loadingfiller.Text = $"{(int)(percentage * 100)}%";
    }

    public void SetRandomTip(bool isPlayAnimation)
    {
        if (loadingTipsData is null) return;
        loadingMessageText.Words = ui.Texts[loadingTipsData.GetRandomLoadingTip(ui.Game.DiceFor("LoadingTips"))];
        // A press can interrupt the animation halfway, so the scale is reset first.
        loadingMessageText.Scale = 1;
        if (isPlayAnimation) PlayTipScaleAnimation();
    }

    private void PlayTipScaleAnimation() => loadingMessageText.Grow(1.1f, 0.2).Then().Shrink(1, 0.2);

    private static string[] DecideLoadingTipsData(GameApp app, LoadingTips tips)
    {
        // This comes first because the mini-game's tips apply at every level.
        if (app.SceneController.LoadingScene == MyScenes.PinMiniGame) return tips.MinigameLoadingTips;
        var isNewPlayer = app.Game.MyDB.CurrentLevel <= tips.ShowNormalTipsUntil;
        return isNewPlayer ? tips.LoadingTipsDataBefore20 : tips.LoadingTipsDataAfter20;
    }
}
