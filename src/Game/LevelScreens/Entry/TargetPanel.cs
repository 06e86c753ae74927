using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.LevelScreens;

/// <summary>Goals side by side, each with its name and amount. More than three goals take two lines.</summary>
public sealed class TargetPanel : Row
{
    private const float TotalWidth = 740;
    private const float MaxGoalWidth = 300;

    /// <summary>The number of goals in one line, for every panel that shows goals.</summary>
    internal static int GoalsPerLine(int goals) => goals > 3 ? (goals + 1) / 2 : goals;

    /// <param name="goals">If there are none, the panel shows coins as the goal, without an amount.</param>
    public TargetPanel(
        Ui ui, IReadOnlyList<(Match3TargetItemEnum Type, int Amount)> goals, CandyLevelData? level, DifficultyLook? look = null)
        : base(spacing: 0)
    {
        FillsWidth = true;
        Padding = new(Gap.Small, Gap.Medium - 6);
        Gravity = Gravity.Top;
        if (look is { Emblem: not null } hardLook)
        {
            Fill = hardLook.Inset;
            Border = hardLook.Letters with { Alpha = 50 };
            Corner = 36;
        }
        else Ground = ui.Art["ui/PanelInset"];
        if (goals.Count == 0) goals = [(Match3TargetItemEnum.CoinObstacle, 0)];
        var isOneLine = GoalsPerLine(goals.Count) == goals.Count;
        if (!isOneLine) MaxPerLine = GoalsPerLine(goals.Count);
        var width = Math.Min(MaxGoalWidth, TotalWidth / GoalsPerLine(goals.Count));
        foreach (var (type, amount) in goals)
        {
            if (Children.Count > 0 && isOneLine)
            {
                var divider = new Row(spacing: 0) { Size = new(4, 160), Fill = (look?.Letters ?? Ink.Caramel) with { Alpha = 60 } };
                Add(divider);
            }
            Add(new LevelTargetItem(ui, type, amount, level, width, look?.Letters));
        }
    }
}
