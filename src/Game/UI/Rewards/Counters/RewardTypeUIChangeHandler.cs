using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A number that always shows how much of one type of reward the player has.</summary>
public sealed class RewardTypeUIChangeHandler : Heading
{
    /// <summary>Raised when the number has been updated.</summary>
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
        Value = value;
        Text = $"{value}";
        Updated?.Invoke();
    }
}
