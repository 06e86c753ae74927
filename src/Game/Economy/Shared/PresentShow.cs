/*
 * Stages a reward that the player already owns, so nothing here grants anything. The constructor
 * lays out the scene with the present and its details at scale 0, PlayEntrance lets them appear in
 * turn, and FinishEntrance brings them to full size and starts the hovering. Continue hides the
 * present and leaves with a flight of the reward.
 */
using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>
/// A single reward that hovers over a cake stand until the player claims it. The reward was granted before the show started.
/// </summary>
public abstract class PresentShow : RewardShow
{
    private static readonly Vector2 Middle = new(540, 800);

    public TextButton ClaimButton { get; }

    private readonly RewardDataType reward;
    private readonly Node title;
    private readonly Sprite present;
    private readonly Node[] details;

    protected PresentShow(Ui ui, RewardDataType reward, Words header, Words amount, Words name, Words text) : base(ui, [reward], Middle)
    {
        this.reward = reward;
        title = AddTitle(header);
        Scenery.Add(ui.Picture("shop/ClaimStand", 660)).Place = new(540, 1100);
        present = Scenery.Add(new Sprite(ui.Art.GetRewardSprite(reward.SelectRewardType)) { Place = Middle, Size = new(400), Scale = 0 });
        var count = ui.Heading(amount, 104);
        count.SingleLineWidth = 300;
        count.Place = new(880, 880);
        var words = new Column(Gap.Small, ui.Heading(name, TypeSize.Title), ui.Heading(text.Stressed(), TypeSize.Body))
        {
            MaxWidth = 940,
            Place = new(540, 1360),
        };
        ClaimButton = ui.MainButton(Texts["Present/Claim"], HandlePress);
        ClaimButton.Place = new(540, 1610);
        // The order here is the order of appearance: PlayEntrance delays the count by 0.15
        // seconds, the words by 0.23 and the button by 0.31.
        details = [Scenery.Add(count), Scenery.Add(words), Scenery.Add(ClaimButton)];
        foreach (var node in details) node.Scale = 0;
    }

    protected override IEnumerable<Wait> PlayEntrance()
    {
        Appear(title);
        yield return Wait.Seconds(0.1);
        Celebrate();
        Stage.Sound("UiDailyRewardShow");
        present.Grow(1, 0.4, AutoEase.BackOut);
        foreach (var (i, node) in details.Index()) Appear(node, 0.15 + 0.08 * i);
        yield return Wait.Seconds(0.6);
    }

    protected override void FinishEntrance()
    {
        // Growing to 1 gives the same end state whatever size a node has reached by now.
        foreach (var node in details.Append(title).Append(present)) node.Grow(1, 0.1);
        // The way up and the way down are equal, so the loop doesn't drift.
        present.Begin().MoveBy(0, -24, 1, AutoEase.SineInOut).Then().MoveBy(0, 24, 1, AutoEase.SineInOut).Loop();
    }

    protected override void Continue()
    {
        // The flight starts from Middle, where the present hovers, so the present must vanish or
        // the reward would be seen twice. Lives fly to their counter, and other rewards, coins
        // included, into the bag.
        present.IsVisible = false;
        var isLife = reward.SelectRewardType is RewardTypes.Life or RewardTypes.Unlimited_Life;
        Leave([reward], flight => isLife ? flight.ToCounter(reward, Middle) : flight.IntoBag([reward], Middle));
    }
}
