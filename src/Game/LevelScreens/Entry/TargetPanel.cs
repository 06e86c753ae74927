using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.LevelScreens;

/// <summary>Goals side by side, each with its name and how many it takes.</summary>
public sealed class TargetPanel : Row
{
    private const float Room = 740;

    /// <param name="goals">Without any, the level is about coins.</param>
    public TargetPanel(
        Ui ui, IReadOnlyList<(Match3TargetItemEnum Type, int Amount)> goals, CandyLevelData? level, DifficultyLook? look = null)
        : base(0)
    {
        (FillsWidth, Padding, Gravity) = (true, new(Gap.Small, Gap.Medium - 6), Gravity.Top);
        if (look?.Emblem is null) Ground = ui.Art["ui/PanelInset"];
        else (Fill, Border, Corner) = (look.Inset, look.Letters with { Alpha = 50 }, 36);
        if (goals.Count == 0) goals = [(Match3TargetItemEnum.CoinObstacle, 0)];
        var width = Math.Min(250, Room / goals.Count);
        foreach (var (type, amount) in goals)
        {
            if (Children.Count > 0) Add(new Row(0) { Size = new(4, 160), Fill = (look?.Letters ?? Ink.Caramel) with { Alpha = 60 } });
            Add(new LevelTargetItem(ui, type, amount, level, width, look?.Letters));
        }
    }
}
