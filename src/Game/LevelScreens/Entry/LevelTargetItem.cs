/*
 * Builds one goal from a sprite, an optional amount and a caption, with sizes that follow the
 * width the caller allots. At the full 300 of TargetPanel the picture is capped at 114 and the
 * digits at 70; at 185, as with four goals in a line, they shrink to about 85 and 56.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>One goal: its picture and amount, with its name below. Coins have no amount.</summary>
internal sealed class LevelTargetItem : Column
{
    public LevelTargetItem(Ui ui, Match3TargetItemEnum type, int amount, CandyLevelData? level, float width, Colour? letters)
        : base(Gap.Tiny)
    {
        var targetItemView = new Sprite(ui.Art[Match3TargetItemsImages.Of(type, level)]) { Size = new(Math.Min(114, width * 0.46f)) };
        var number = amount > 0 && type != Match3TargetItemEnum.CoinObstacle ? ui.Heading($"{amount}", Math.Min(70, width * 0.3f)) : null;
        number?.Wraps = false;
        var name = ui.Caption(ui.Texts[Match3MultiLanguageHelper.GetSingularTargetKey(type)], TypeSize.Tiny);
        name.Wraps = false;
        name.Colour = letters ?? name.Colour;
        Put(new Row(Gap.Tiny, targetItemView, number) { Height = 120, MaxWidth = width - Gap.Medium }, name);
        Width = width;
    }
}
