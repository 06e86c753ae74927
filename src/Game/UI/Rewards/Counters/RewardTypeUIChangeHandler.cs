using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>Figures that always say how many of a kind the player has.</summary>
public sealed class RewardTypeUIChangeHandler : Heading
{
    /// <summary>They say another number now.</summary>
    public event Action? Updated;

    public int Value { get; private set; }

    public RewardTypeUIChangeHandler(Ui ui, RewardTypes myRewardType, float fontSize, Colour rim)
        : base(ui.Stage.Lettering, "", fontSize, rim)
    {
        var db = ui.Game.MyDB;
        UpdateValue(db.GetRewardData(myRewardType));
        db.RewardTypeAmountChange.Listen(change =>
        {
            if (change.ItemType == myRewardType) UpdateValue(db.GetRewardData(myRewardType));
        }, Life);
    }

    private void UpdateValue(int value)
    {
        Text = $"{Value = value}";
        Updated?.Invoke();
    }
}
