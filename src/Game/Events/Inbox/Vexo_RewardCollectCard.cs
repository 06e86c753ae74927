using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Inbox;

/// <summary>The card of an event. Its button claims the event's rewards, or opens the event if there are none.</summary>
internal sealed class Vexo_RewardCollectCard : InboxCard
{
    /// <param name="leave">Closes the inbox.</param>
    public Vexo_RewardCollectCard(Ui ui, InboxFeature inbox, EventInfo cardEventInfo, string line, Action leave) : base(ui)
    {
        RewardList rewards = InboxFeature.IsReward(cardEventInfo) ? [.. cardEventInfo.rewardDataIfCanCollect] : [];
        var eventNameTxt = ui.Text(ui.Translate(cardEventInfo.eventName), TypeSize.Body, Align.Left);
        var eventInfoTxt = ui.Caption(ui.Translate(line), 32, Align.Left);
        var words = new Column(Gap.None, eventNameTxt, eventInfoTxt) { FillsWidth = true, Align = Align.Left };

        var prize = rewards.Count == 0
            ? null
            : new Row(Gap.Tiny, PictureOf(rewards, 64), rewards is [var reward] ? ui.Heading(AmountOf(reward), TypeSize.Body) : null);
        var button = rewards.Count > 0 ? ui.SmallButton(ui.Texts["Claim"], Claim, width: 200)
            : cardEventInfo.eventAction is null ? null
            : ui.SmallButton(ui.Texts["Events/View"], View, Tint.Blue, 200);

        var eventIconImage = cardEventInfo.eventIconSprite == "" ? null : ui.Picture(cardEventInfo.eventIconSprite, 144);
        Put(eventIconImage, words, new Column(Gap.None, prize, button));

        void Claim() => ui.Rewards.PlayRewardChestAnimation(inbox.Claim(cardEventInfo.eventName), isVisibleWatchAd: true);

        void View()
        {
            // If the event has got rewards since, the action would mark them as collected without paying them.
            if (InboxFeature.IsReward(cardEventInfo) && cardEventInfo.rewardDataIfCanCollect.Count > 0) return;
            leave();
            inbox.App.Try($"The card of {cardEventInfo.eventName}", () => cardEventInfo.eventAction?.Invoke());
        }
    }
}
