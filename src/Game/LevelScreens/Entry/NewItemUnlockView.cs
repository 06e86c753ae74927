using Dornapel.Game.App;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>A swinging sign that announces the next new item, in this level or one of the next few.</summary>
internal sealed class NewItemUnlockView : Row
{
    /// <summary>The number of levels to look ahead.</summary>
    private const int showUpToLevel = 5;

    /// <summary>The key of the text "New item in level 12".</summary>
    private const string NewCandyUnlockText = "New Item After Lv-";

    private const string messageTextCurrentLevelFormat = "New Item In This Level";
    private const float SwingDegrees = 1.5f;
    private const double SwingSeconds = 1.6;

    private NewItemUnlockView(Ui ui, string itemImage, Words popUpText)
        : base(Gap.Medium, ui.Picture(itemImage, 110), ui.Text(popUpText, TypeSize.Small))
    {
        Ground = ui.Art["ui/Row"];
        Padding = new(Gap.Large, Gap.Small, Gap.Large, Gap.Medium - 6);
        Clock = ui.Stage.Clocks.Real;
        RotateTo(SwingDegrees, SwingSeconds, AutoEase.SineInOut).Then().RotateTo(-SwingDegrees, SwingSeconds, AutoEase.SineInOut).Loop();
    }

    /// <summary>Returns null if neither this level nor the next few have a new item.</summary>
    public static NewItemUnlockView? CheckForNewItemUnlockView(GameApp app, int level)
    {
        for (var number = level; number <= level + showUpToLevel; number++)
        {
            if (app.Levels.GetLevelData(number)?.candyInfoData is not { IsShowCandyInfo: true } levelinfo) continue;
            var popUpText = number == level ? app.Ui.Texts[messageTextCurrentLevelFormat] : app.Ui.Texts[NewCandyUnlockText, number];
            return new(app.Ui, Match3BoardItemSpriteHandler.Of(levelinfo, app.Game.DiceFor("News")), popUpText);
        }
        return null;
    }
}
