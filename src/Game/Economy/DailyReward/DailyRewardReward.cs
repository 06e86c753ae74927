/*
 * Builds one card of the seven-day ladder in a single pass through its constructor. The ladder
 * decides whether the day is taken, due or still closed, and the two early returns end the work
 * for taken and closed cards. Only the card that is due gets as far as the button in Gift, which
 * the panel then wires up. A card never updates itself, so a change in the ladder needs new cards.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

/// <summary>The card of a daily gift: taken, today's, or still closed.</summary>
public sealed class DailyRewardReward : Node
{
    /// <summary>Null unless today's gift is on this card.</summary>
    public Button? Gift { get; }

    public DailyRewardReward(Ui ui, DailyRewardLadder ladder, int day, Vector2 size)
    {
        // With three gifts taken and the fourth due, Taken is 3 and cards 1 to 3 are ticked.
        var isTaken = day <= ladder.Taken;
        // CurrentDay already points to the next gift once today's is taken, so without IsDue
        // tomorrow's card would open today.
        var currentlyActive = ladder.IsDue && day == ladder.CurrentDay;
        var isLast = day == DailyRewardLadder.Days;
        // The seventh card has its own look only while it is closed; taken and due come first in
        // the choices below.
        var cardBackGround = isTaken ? "shop/DayCardTaken"
            : currentlyActive ? "shop/DayCardToday"
            : isLast ? "shop/DayCardSeventh"
            : "shop/DayCard";
        var rim = isTaken ? Colour.Of("#6f5646")
            : currentlyActive ? Theme.Green.Rim
            : isLast ? Theme.Purple.Rim
            : Theme.Blue.Rim;
        Size = size;
        Clock = ui.Stage.Clocks.Real;
        Add(new Panel(ui.Art[cardBackGround]) { Size = size, Pivot = TopLeft });
        var cardHeader = Add(new Heading(ui.Stage.Lettering, ui.Texts["Gift/Day", day], TypeSize.Small, rim).At(0.5f, 0, 0, 40));
        cardHeader.SingleLineWidth = size.X - Gap.Large;
        var cardBody = Add(new Node { Size = size - new Vector2(34, 100), HidesOverflow = true, Corner = 25 }.At(0.5f, 0.5f, 0, 26));

        if (isTaken)
        {
            var rewardObject = new RewardGrid(ui, ladder.RewardOf(day), 170, maxItemCountInRow: isLast ? 4 : 2) { Opacity = 0.7f };
            cardBody.Add(new Fitted(rewardObject, cardBody.Width, cardBody.Height).At(0.5f, 0.5f));
            var greenTick = ui.Picture("ui/Checkmark", 104);
            Add(greenTick.At(1, 1, -22, -34));
            return;
        }

        if (isLast)
        {
            // The side is a sign that mirrors the decoration: -1 puts a gift at -168 turned by 6,
            // and 1 puts one at 168 turned by -6.
            foreach (var side in (int[])[-1, 1])
            {
                cardBody.Add(ui.Picture(side < 0 ? "shop/DayGift1" : "shop/DayGift2", 160).At(0.5f, 0.58f, side * 168)).Turn = -side * 6;
                cardBody.Add(ui.Picture("rewards/Star", 60).At(0.5f, 0.3f, side * 330)).Turn = side * 14;
                cardBody.Add(ui.Picture("rewards/Star", 40).At(0.5f, 0.78f, side * 290)).Turn = -side * 14;
            }
        }

        if (!currentlyActive)
        {
            // The six cards before the last alternate between two pictures.
            var closedGift = isLast ? "shop/DayGift3" : $"shop/DayGift{2 - day % 2}";
            cardBody.Add(ui.Picture(closedGift, isLast ? 216 : 176).At(0.5f, 0.5f));
            return;
        }

        cardBody.Add(ui.Rays(size.X * 1.8f, 0.9f));
        Gift = Add(new BareButton(ui.Art) { Name = "Claim the gift", Size = size, Pivot = TopLeft, IsMain = true });
        var gift = Gift.Content.Add(ui.Picture("shop/DayGiftOpen", 210));
        gift.Add(ui.Picture("shop/DayGiftLid", 210).At(0.5f, 0.5f));
        gift.Y = 24;
        gift.Hop().Wait(0.9).Loop();
    }
}
