using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>One pack of those that are offered in turn, with the time that it has left.</summary>
public sealed class Vexo_CommonOfferPackPanelController : OfferPanel
{
    public Vexo_OfferPackData currentOpenPack { get; }

    /// <param name="purchaseAction">Runs when this pack has made way: it was bought and brought, or its time is over.</param>
    public Vexo_CommonOfferPackPanelController(Ui ui, Vexo_StarterPackScript packs, Vexo_OfferPackData pack, Action purchaseAction)
        : base(ui, (PackKind)((int)pack.Id / 100), pack.RewardDatas, panel => panel.Deliver(packs.OnPurchaseComplete(pack), purchaseAction))
    {
        (currentOpenPack, Name) = (pack, "StarterPack");
        var chip = Content.Add(new CountdownChip(ui, ui.Game.Calendar.Now + packs.GetRemaningTime(), ChipLook.Dark) { Order = -1 });
        Content.Padding = Content.Padding with { Top = 84 };
        chip.Ended += () =>
        {
            if (!IsOpen) return;
            Close();
            purchaseAction();
        };
    }
}
