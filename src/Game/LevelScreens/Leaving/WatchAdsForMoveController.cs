using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>Three advertisements in a row, for one, two and three moves. Each gets a tick once it has been watched.</summary>
internal sealed class WatchAdsForMoveController : Row
{
    private const int maxSteps = 3;

    /// <summary>The moves for the advertisements watched until now: 1, then 1 + 2, then 1 + 2 + 3.</summary>
    public int Earned => currentStep * (currentStep + 1) / 2;

    public bool IsComplete => currentStep == maxSteps;

    private readonly Ui ui;
    private int currentStep;

    public WatchAdsForMoveController(Ui ui) : base(Gap.Large)
    {
        this.ui = ui;
        Put(Enumerable.Range(1, maxSteps).Select(moves => new MovesCoin(ui, moves, 110)));
    }

    public void UserWatchedAd()
    {
        if (IsComplete) return;
        var tick = Children[currentStep].Add(ui.Picture("ui/Checkmark", 76));
        tick.Anchor = new(0.85f);
        tick.Scale = 0;
        tick.Grow(1, 0.2, AutoEase.BackOut);
        currentStep++;
        if (!IsComplete) Children[currentStep].DoClickAnimation();
    }
}
