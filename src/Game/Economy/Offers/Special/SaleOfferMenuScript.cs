using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>A sale of several boxes, of which only the first can be claimed. It is only for show: it grants and stores nothing.</summary>
public sealed class SaleOfferMenuScript : Dialog
{
    private static readonly Vector2 BoxSize = new(380, 320);

    public Button FirstButton => boxes[0].ClaimButton;

    private readonly List<TotalBox> boxes = [];

    public SaleOfferMenuScript(Ui ui, IReadOnlyList<RewardList> lists) : base(ui, ui.Texts["Offer/Boxes"], Theme.Red)
    {
        foreach (var (number, list) in lists.Index())
        {
            var size = list.Count > 2 ? 104 : 136;
            // Smaller rewards have a larger gap below them, so that the buttons of all boxes stand at the same height.
            var gap = 168 - size;
            var rewards = new RewardGiver(ui, list, slots: 3, size);
            var claim = ui.SmallButton(Texts["Claim"]);
            var card = new Column(gap, rewards, claim) { Size = BoxSize, Padding = new(0, Gap.Small, 0, 0) };
            claim.Pressed += () => ClaimWithRewardAnimation(number);
            var padlock = card.Add(ui.Picture("ui/Lock", 76).At(1, 1, -44, -74));
            boxes.Add(new(card, rewards, claim, padlock));
        }
        SetFigure("shop/SpecialSale", 760, hiddenHeight: 0);
        Content.Add(new Row(Gap.Small, boxes.Select(box => box.Box)) { MaxPerLine = 2 });
        OpenPopUp();
    }

    /// <summary>Lets the rewards of the box fly up and return. Then the first box can be claimed again.</summary>
    public void ClaimWithRewardAnimation(int number)
    {
        var (_, rewards, claim, padlock) = boxes[number];
        claim.IsEnabled = false;
        padlock.IsVisible = true;
        padlock.Picture = Ui.Art["ui/LockOpen"];
        Stage.Sound("PowerTrail");
        var ribbonPos = rewards.ToLocal(Ribbon!.ToSurface(Ribbon.Size / 2));
        foreach (var rewardImage in rewards.Cells)
        {
            var home = rewardImage.Place;
            rewardImage.MoveTo(ribbonPos.X, ribbonPos.Y, 0.7).Shrink(0.7f, 0.7)
                .Then(() =>
                {
                    rewardImage.Place = home;
                    rewardImage.Scale = 1;
                });
        }
        Clock.After(0.7, run: ClaimButton, Life);
    }

    /// <summary>Shrinks the first box and lets it grow again, ready to be claimed.</summary>
    public void ClaimButton() => boxes[0].Box.Shrink(0, 0.5, AutoEase.BackIn).Then().Grow(1, 0.5, AutoEase.BackOut).Then(OpenPopUp);

    /// <summary>Lets the first box be claimed, and locks the others.</summary>
    private void OpenPopUp()
    {
        foreach (var (number, box) in boxes.Index())
        {
            var isFirst = number == 0;
            box.Box.Ground = Ui.Art[isFirst ? "shop/PackCardGold" : "shop/PackCardBlue"];
            box.ClaimButton.IsEnabled = isFirst;
            box.LockButton.IsVisible = !isFirst;
            box.LockButton.Picture = Ui.Art["ui/Lock"];
        }
    }

    private sealed record TotalBox(Column Box, RewardGiver TotalReward, Button ClaimButton, Sprite LockButton);
}
