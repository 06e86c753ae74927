using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>The panel of one starter pack, with its remaining time. After a purchase it stays open until the player closes it.</summary>
public sealed class Vexo_CommonOfferPackPanelController : OfferPanel
{
    public Vexo_OfferPackData currentOpenPack { get; }

    private readonly Vexo_StarterPackScript packs;
    private readonly CountdownChip chip;

    /// <param name="ended">Called when the pack's time is over and the panel has closed.</param>
    public Vexo_CommonOfferPackPanelController(Ui ui, Vexo_StarterPackScript packs, Vexo_OfferPackData pack, Action ended)
        // The hundreds of a pack's id are its kind.
        : base(ui, (PackKind)((int)pack.Id / 100), pack.RewardDatas,
            panel => ((Vexo_CommonOfferPackPanelController)panel).OnPurchaseComplete(),
            ui.Texts["Offer/Flash"])
    {
        this.packs = packs;
        currentOpenPack = pack;
        Name = "StarterPack";
        // Order -1 puts the chip above the rest of the column.
        chip = Content.Add(new CountdownChip(ui, EndsAt, ChipLook.Dark) { Order = -1 });
        Content.Padding = Content.Padding with { Top = 84 };
        chip.Ended += () =>
        {
            if (!IsOpen) return;
            Close();
            ended();
        };
    }

    // Another pack may be on offer by now, if the clock was changed.
    private EndTime EndsAt() =>
        packs.currentOfferPackData?.Id == currentOpenPack.Id ? Ui.Game.Calendar.Now + packs.GetRemaningTime() : EndTime.NotRunning;

    private void OnPurchaseComplete()
    {
        var bought = packs.OnPurchaseComplete(currentOpenPack);
        if (bought is null) return;
        chip.Remove();
        GetButton.IsEnabled = false;
        GetButton.Words = Texts["Claimed"];
        Ui.Rewards.OnPlayAnimations(bought);
    }
}
