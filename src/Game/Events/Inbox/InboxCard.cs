using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Inbox;

/// <summary>A card in the inbox. It is animated when it appears and when it is removed.</summary>
internal class InboxCard : Row
{
    public const float CardWidth = 850;

    private const double AnimationSeconds = 0.4;

    protected Ui Ui { get; }

    protected InboxCard(Ui ui) : base(Gap.Small)
    {
        Ui = ui;
        Ground = ui.Art["ui/CardCream"];
        Width = CardWidth;
        MinSize = new(0, 226);
        Padding = new(Gap.Medium, Gap.Medium, Gap.Medium, 36);
    }

    public void GrowIn()
    {
        Scale = 0;
        Grow(1, AnimationSeconds, AutoEase.BackOut);
    }

    public void RemoveCard() => Shrink(0, AnimationSeconds, AutoEase.BackIn).Then(Remove);

    /// <summary>The picture of a single reward, or a silver chest that shows several when pressed.</summary>
    protected Node PictureOf(RewardList rewards, float size)
    {
        if (rewards.Count == 1) return new Sprite(Ui.Art.GetRewardSprite(rewards[0].SelectRewardType)) { Size = new(size) };
        var chest = new Button(Ui.Art.GetChestSpirte(RewardChestType.SILVER)) { Name = "Chest", Size = new(size * 1.12f) };
        chest.Pressed += ClickedOnChest;
        return chest;

        void ClickedOnChest() => Ui.Rewards.OnShowPopUpInformation(rewards, chest);
    }

    protected static string AmountOf(RewardDataType reward) => $"{reward.Amount}{GameUtilities.GetRewardPostFix(reward.SelectRewardType)}";
}
