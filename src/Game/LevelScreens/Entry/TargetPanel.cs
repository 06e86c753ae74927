using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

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
            var picture = new Sprite(ui.Art[Match3TargetItemsImages.Of(type, level)]) { Size = new(Math.Min(140, width * 0.72f)) };
            if (amount > 0 && type != Match3TargetItemEnum.CoinObstacle) picture.Add(ui.Heading($"{amount}")).Anchor = new(0.9f, 0.84f);
            var name = ui.Caption(ui.Texts[Match3MultiLanguageHelper.GetSingularTargetKey(type)], TypeSize.Tiny);
            (name.Wraps, name.Colour) = (false, look?.Letters ?? name.Colour);
            Add(new Column(Gap.Tiny, picture, name) { Width = width });
        }
    }
}
