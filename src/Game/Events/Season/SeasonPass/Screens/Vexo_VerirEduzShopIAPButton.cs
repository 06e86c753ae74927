using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.Season;

/// <summary>The pass at the top of the shop, for as long as it can be bought.</summary>
public sealed class Vexo_VerirEduzShopIAPButton : Row
{
    public Button Button { get; }

    public Vexo_VerirEduzShopIAPButton(SeasonPassScreens screens, float width) : base(Gap.Small)
    {
        var ui = screens.Ui;
        Ground = ui.Art["season/PassPanel"];
        Width = width;
        MinSize = new(0, 220);
        Padding = new(Gap.Large, Gap.Small, Gap.Large, Gap.Large);
        Button = ui.SmallButton(ui.Texts["Pass/Activate"], screens.Shop_OnButtonClick_ActivatePass, width: 260);
        Put(ui.Ticket(screens.CurrentPassData.icon, 180), Vexo_VerirEduzHelpUIPanel.Sentence(ui, screens.Name, "Pass/Banner"), Button);
    }
}
