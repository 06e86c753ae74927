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
    private int shown;

    public LadderBar(Ui ui, float width)
    {
        this.ui = ui;
        Size = new(width, 140);
    }

    /// <summary>
    /// Shows the progress at once on the first call, and fills the bar slowly on later ones. The bar of a new step starts empty. A step
    /// without a goal is complete, and its chest only shows what was in it.
    /// </summary>
    public void Show(LadderStep now, int progress)
    {
        var isFirst = bar is null;
        var amount = Math.Clamp(progress, 0, now.Goal);
        if (bar is null || now != step)
        {
            bar?.Remove();
            bar = Add(new ChestBar(ui, [new(now.Goal, now.Reward) { Chest = now.Chest }], Width, ui.Art[now.Picture])
            {
                Pivot = TopLeft,
                IsHeldBack = _ => now.Goal == 0,
                FullText = now.Goal == 0 ? ui.Texts["Feast/Completed"] : null,
            });
            bar.ClaimPressed += _ => ClaimPressed?.Invoke();
            bar.Show(0);
            step = now;
            shown = 0;
        }

        if (amount != shown) bar.Show(shown = amount, seconds: isFirst ? 0 : fillDuration);
    }
}
