using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The level is lost, and the last life with it: a moment to see that, before the way leads home.</summary>
public sealed class LastLifePopup : Dialog
{
    private const double StayTime = 1.8;

    public LastLifePopup(Ui ui) : base(ui, ui.Texts["Lost/Title"], hasCross: false)
    {
        ClosesOnPressBeside = true;
        SetFigure("characters/ChefConsole", 560, hidden: 88);
        Content.Put(new TryAgainViewController(ui, startedLevelWithUnlimitedLife: false), ui.Text(Texts["Lives/None"], TypeSize.Large));
    }

    protected override void Opened() => Clock.After(StayTime, Close, Life);

    protected override void OnTryClose() => Close();
}
