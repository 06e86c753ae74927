using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>Three advertisements in a row, for one, two and three moves. Each that was watched gets its tick.</summary>
internal sealed class WatchAdsForMoveController : Row
{
    private const int Steps = 3;

    public int Earned => watched * (watched + 1) / 2;

    public bool IsComplete => watched == Steps;

    private readonly Ui ui;
    private int watched;

    public WatchAdsForMoveController(Ui ui) : base(Gap.Large)
    {
        this.ui = ui;
        Put(Enumerable.Range(1, Steps).Select(moves => new MovesCoin(ui, moves, 110)));
    }

    public void UserWatchedAd()
    {
        if (IsComplete) return;
        var tick = Children[watched++].Add(ui.Picture("ui/Checkmark", 76));
        (tick.Anchor, tick.Scale) = (new(0.85f), 0);
        tick.Grow(1, 0.2, AutoEase.BackOut);
        if (!IsComplete) Children[watched].DoClickAnimation();
    }
}
