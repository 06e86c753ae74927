using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>
/// One pack of those that are offered in turn, with the time that it has left. Once bought, it stays until the player closes it.
/// </summary>
public sealed class Vexo_CommonOfferPackPanelController : OfferPanel
{
    public Vexo_OfferPackData currentOpenPack { get; }

    private readonly Vexo_StarterPackScript packs;
    private readonly CountdownChip chip;

    /// <param name="ended">Runs when this pack's time is over, and it has made way.</param>
    public Vexo_CommonOfferPackPanelController(Ui ui, Vexo_StarterPackScript packs, Vexo_OfferPackData pack, Action ended)
        : base(ui, (PackKind)((int)pack.Id / 100), pack.RewardDatas,
            panel => ((Vexo_CommonOfferPackPanelController)panel).OnPurchaseComplete(),
            ui.Texts["Offer/Flash"])
    {
        this.packs = packs;
        currentOpenPack = pack;
        Name = "StarterPack";
        chip = Content.Add(new CountdownChip(ui, EndsAt, ChipLook.Dark) { Order = -1 });
        Content.Padding = Content.Padding with { Top = 84 };
        chip.Ended += () =>
        {
            if (!IsOpen) return;
            Close();
            ended();
        };
    }

    // Another pack may have taken its turn, after the clock was set.
    private EndTime EndsAt() =>
        packs.currentOfferPackData?.Id == currentOpenPack.Id ? Ui.Game.Calendar.Now + packs.GetRemaningTime() : EndTime.NotRunning;

    private void OnPurchaseComplete()
    {
        if (packs.OnPurchaseComplete(currentOpenPack) is not { } bought) return;
        chip.Remove();
        GetButton.IsEnabled = false;
        GetButton.Words = Texts["Claimed"];
        Ui.Rewards.OnPlayAnimations(bought);
    }
}
