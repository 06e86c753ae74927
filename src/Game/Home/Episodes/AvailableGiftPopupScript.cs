using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>The chest for finishing a room. A press shows its contents and the number of tasks that are left.</summary>
public sealed class AvailableGiftPopupScript : SpriteButton
{
    private readonly Ui ui;
    private Words? description;

    public AvailableGiftPopupScript(Ui ui, RewardList currentReward, float size) : base(ui.Art.GetChestSpirte(RewardChestType.GOLD))
    {
        this.ui = ui;
        Name = "Room chest";
        Size = new(size);
        Pressed += TapOnRewardBox;

        void TapOnRewardBox() => ui.Rewards.OnShowPopUpInformation(currentReward, this, description);
    }

    public void SetDescription(int taskPending) => description = taskPending switch
    {
        <= 0 => null,
        1 => ui.Texts["Rooms/OneTaskToGift"],
        _ => ui.Texts["Rooms/TasksToGift", ("count", taskPending)],
    };
}
