using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

/// <summary>The bag on a card that has no room for its rewards, with a button that lists them.</summary>
public sealed class Vexo_InfinityTreasureGiftItem : Node
{
    public Button InfoIcon { get; }

    public Vexo_InfinityTreasureGiftItem(Ui ui, RewardList allRewardData)
    {
        Size = Vexo_InfinityTreasureCardHandler.CardSize;
        Pivot = TopLeft;
        Add(ui.Picture("shop/TreasureBag", 190).At(0.5f, 0, 0, 100));
        InfoIcon = Add(new Button(ui.Art["shop/Info"]) { Name = "What is in the bag", Size = new(84) }.At(1, 0, -70, 68));
        InfoIcon.Pressed += SeeAllGiftItem;

        void SeeAllGiftItem() => ui.Rewards.OnShowPopUpInformation(allRewardData, InfoIcon);
    }
}
