using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Offers two rewards, of which the player chooses one. It is granted at once, and then flies to its counter.</summary>
public sealed class ChooseRewardController : RewardShow
{
    /// <summary>The buttons under the two rewards.</summary>
    public IReadOnlyList<Button> Buttons { get; }

    /// <summary>The number of the chosen reward, 0 or 1, or null until the player has chosen.</summary>
    public int? Picked { get; private set; }

    private readonly Func<RewardDataType, Granted?> claim;
    private readonly List<RewardCell> myAvalibleRewardItems = [];
    private readonly List<Node> parts = [];

    internal ChooseRewardController(Ui ui, RewardList offers, Func<RewardDataType, Granted?> claim)
        : base(ui, rewards: [], raysFrom: new(540, 880))
    {
        this.claim = claim;
        parts.Add(AddTitle(ui.Texts["Rewards/ChooseOne"]));
        Buttons = [.. offers.Select(AddOffer)];
    }

    protected override IEnumerable<Wait> PlayEntrance()
    {
        Stage.Sound("UiDailyRewardShow");
        Celebrate();
        foreach (var part in parts)
        {
            Appear(part);
            yield return Wait.Seconds(0.1);
        }
    }

    protected override void FinishEntrance()
    {
        foreach (var part in parts) Appear(part);
    }

    /// <summary>Only shakes the cards, because the player has to choose one.</summary>
    protected override void Continue()
    {
        foreach (var cell in myAvalibleRewardItems) cell.RotateTo(6, 0.06).Then().RotateTo(-6, 0.1).Then().RotateTo(0, 0.06);
    }

    private Button AddOffer(RewardDataType reward, int number)
    {
        var x = 290 + 500 * number;
        var card = Scenery.Add(new Panel(Ui.Art["shop/ItemCardGold"]) { Place = new(x, 880), Size = new(420, 460), Scale = 0 });
        card.Add(new ImageShineController(Ui, card.Size, corner: 40));
        myAvalibleRewardItems.Add(card.Add(new RewardCell(Ui, reward, 310) { Unit = Texts["Min"].ToString(), Anchor = new(0.5f, 0.48f) }));
        var chooseBtn = Scenery.Add(new TextButton(Stage, Tint.Green, Ui.Texts["Rewards/Choose"], 400)
        {
            Name = $"Offer {number + 1}",
            Place = new(x, 1230),
            IsMain = number == 0,
            Scale = 0,
        });
        chooseBtn.Pressed += () => ChooseBtnClicked(number);
        parts.AddRange(card, chooseBtn);
        return chooseBtn;
    }

    private void ChooseBtnClicked(int number)
    {
        if (Picked is not null) return;
        Picked = number;
        var cell = myAvalibleRewardItems[number];
        var rewards = claim(cell.Reward)?.Rewards ?? [];
        // The reward that flies away replaces the cell.
        cell.IsVisible = rewards.Count == 0;
        Leave(rewards, flight => rewards.SelectMany(reward => flight.ToCounter(reward, Flight.MiddleOf(cell), 1.2f))
            .Append(Wait.Seconds(0.4)));
    }
}
