using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>One goal: its picture with how many it takes, over its name. Coins have no number.</summary>
internal sealed class LevelTargetItem : Column
{
    public LevelTargetItem(Ui ui, Match3TargetItemEnum type, int amount, CandyLevelData? level, float width, Colour? letters)
        : base(Gap.Tiny)
    {
        var targetItemView = new Sprite(ui.Art[Match3TargetItemsImages.Of(type, level)]) { Size = new(Math.Min(140, width * 0.72f)) };
        if (amount > 0 && type != Match3TargetItemEnum.CoinObstacle) targetItemView.Add(ui.Heading($"{amount}")).Anchor = new(0.9f, 0.84f);
        var name = ui.Caption(ui.Texts[Match3MultiLanguageHelper.GetSingularTargetKey(type)], TypeSize.Tiny);
        (name.Wraps, name.Colour) = (false, letters ?? name.Colour);
        Put(targetItemView, name);
        Width = width;
    }
}
