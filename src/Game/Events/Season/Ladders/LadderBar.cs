using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>A bar that shows a ladder's step: its goal, the progress and the reward.</summary>
public sealed class LadderBar : Node
{
    public const double fillDuration = 0.7;

    /// <summary>Raised when the player presses the reward of a full bar.</summary>
    public event Action? ClaimPressed;

    public Node? Icon => bar?.Icon;

    public Button? Reward => bar?.Chests[0];

    private readonly Ui ui;
    private ChestBar? bar;
    private LadderStep? step;
    private int shownAmount;

    public LadderBar(Ui ui, float width)
    {
        this.ui = ui;
        Size = new(width, 140);
    }

    /// <summary>
    /// Shows the progress at once on the first call, and fills the bar slowly on later ones. The bar of a new step starts empty. A goal of
    /// 0 stands for a complete ladder, whose chest only shows what was in it.
    /// </summary>
    public void Show(LadderStep newStep, int progress)
    {
        var isFirst = bar is null;
        var amount = Math.Clamp(progress, 0, newStep.Goal);
        if (bar is null || newStep != step)
        {
            bar?.Remove();
            var isLadderComplete = newStep.Goal == 0;
            bar = Add(new ChestBar(ui, [new(newStep.Goal, newStep.Reward) { Chest = newStep.Chest }], Width, ui.Art[newStep.Picture])
            {
                Pivot = TopLeft,
                IsHeldBack = _ => isLadderComplete,
                FullText = isLadderComplete ? ui.Texts["Feast/Completed"] : null,
            });
            bar.ClaimPressed += _ => ClaimPressed?.Invoke();
            bar.Show(0);
            step = newStep;
            shownAmount = 0;
        }

        if (amount == shownAmount) return;
        shownAmount = amount;
        bar.Show(amount, seconds: isFirst ? 0 : fillDuration);
    }
}
