using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>Tells the player that the level is lost and no life is left, before they return home.</summary>
public sealed class LastLifePopup : Dialog
{
    private const double StayTime = 1.8;

    /// <param name="wasFree">Whether the level cost no life, because it was started with unlimited lives. They have run out since.</param>
    public LastLifePopup(Ui ui, bool wasFree = false) : base(ui, ui.Texts["Lost/Title"], hasCross: false)
    {
        ClosesOnPressBeside = true;
        SetFigure("characters/ChefConsole", 560, hiddenHeight: 88);
        Content.Put(new TryAgainViewController(ui, wasFree), ui.Text(Texts[wasFree ? "Lives/Over" : "Lives/None"], TypeSize.Large));
    }

    protected override void Opened() => Clock.After(StayTime, Close, Life);

    protected override void OnTryClose() => Close();
}
