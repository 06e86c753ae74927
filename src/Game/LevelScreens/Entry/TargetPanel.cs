using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.LevelScreens;

/// <summary>Goals side by side, each with its name and how many it takes. More than three take two lines.</summary>
public sealed class TargetPanel : Row
{
    private const float Room = 740;
    private const float WidestGoal = 300;

    /// <summary>So many of so many goals stand side by side, wherever a panel shows them.</summary>
    internal static int InLine(int goals) => goals > 3 ? (goals + 1) / 2 : goals;

    /// <param name="goals">Without any, the level is about coins.</param>
    public TargetPanel(
        Ui ui, IReadOnlyList<(Match3TargetItemEnum Type, int Amount)> goals, CandyLevelData? level, DifficultyLook? look = null)
        : base(0)
    {
        FillsWidth = true;
        Padding = new(Gap.Small, Gap.Medium - 6);
        Gravity = Gravity.Top;
        if (look?.Emblem is null) Ground = ui.Art["ui/PanelInset"];
        else
        {
            Fill = look.Inset;
            Border = look.Letters with { Alpha = 50 };
            Corner = 36;
        }
        if (goals.Count == 0) goals = [(Match3TargetItemEnum.CoinObstacle, 0)];
        PerLine = goals.Count > 3 ? InLine(goals.Count) : 0;
        var width = Math.Min(WidestGoal, Room / InLine(goals.Count));
        foreach (var (type, amount) in goals)
        {
            if (Children.Count > 0 && PerLine == 0)
                Add(new Row(0) { Size = new(4, 160), Fill = (look?.Letters ?? Ink.Caramel) with { Alpha = 60 } });
            Add(new LevelTargetItem(ui, type, amount, level, width, look?.Letters));
        }
    }
}
