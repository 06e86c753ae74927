/*
 * Plays a delivery by cart in the three parts of RewardShow. The constructor puts the cart off to
 * the left and hides the goods at its basket. PlayEntrance rolls the cart in and lets the goods
 * jump onto their cards one by one. FinishEntrance follows, or cuts in after a press, and brings
 * everything to the same final places. It also starts a timer that calls Continue, unless a press
 * does so earlier. Continue hands Deliver to Leave, and Deliver sends the cart away and the goods
 * to their targets.
 */
using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>A cart brings what was bought. The goods jump onto their cards, the cart leaves, and the goods fly to their counters.</summary>
public sealed class Vexo_CommonPurchaseCartAnimation : RewardShow
{
    private const float CartSize = 716;
    private const float WheelSize = 146;
    private const double RollTime = 0.7;

    /// <summary>The seconds from the last jump until the cart leaves.</summary>
    private const double SecondsToStay = 1.5;

    private static readonly Vector2 CartPlace = new(565, 1474);
    private static readonly Vector2 BasketPlace = new(570, 1130);

    /// <summary>
    /// The granted rewards come first and the extras after them. An item has the same index as its
    /// card in rewardUIs and its place in the arch.
    /// </summary>
    public IReadOnlyList<RewardCell> Items { get; }

    private readonly RewardList toCollectRewards;
    private readonly IReadOnlyList<CartExtra> extras;
    private readonly RewardArch arch;
    private readonly Node cart;
    private readonly Node cartBody;
    private readonly Sprite[] wheels;
    private readonly Panel[] rewardUIs;
    /// <summary>
    /// PlayEntrance celebrates when the cart has stopped, and FinishEntrance asks for it again in
    /// case a press came before that. This keeps it to one time.
    /// </summary>
    private bool isCelebrated;
    /// <summary>
    /// Null until the last item has jumped. If a press ends the entrance before that,
    /// FinishEntrance counts the full SecondsToStay from the press.
    /// </summary>
    private double? leavesAt;

    internal Vexo_CommonPurchaseCartAnimation(Ui ui, RewardList toCollectRewards, IReadOnlyList<CartExtra> extras)
        : base(ui, toCollectRewards, new(540, 1050))
    {
        this.toCollectRewards = toCollectRewards;
        this.extras = extras;
        // Each extra is listed as a life, and gets its own picture and text below. Without a target of its own, it flies to the lives.
        RewardList goods = [.. toCollectRewards, .. extras.Select(_ => new RewardDataType(RewardTypes.Life, 0))];
        // Has to be set before the cards and items are made, because both take their size from it.
        // Five goods, for example, give an upper row of two and a lower row of three, with a Size
        // of 215.6.
        arch = new(goods.Count, middle: 650, drop: 70);
        rewardUIs = [.. arch.rewardsPositions.Select(AddCard)];
        Items = [.. goods.Select(reward => Body.Add(new RewardCell(ui, reward, arch.Size * 0.72f) { Place = BasketPlace, Scale = 0 }))];
        foreach (var (item, extra) in Items.Skip(toCollectRewards.Count).Zip(extras))
        {
            item.Icon.Picture = ui.Art[extra.Picture];
            item.Amount.Text = extra.Text;
        }
        // The cart, the cards and the items belong to Body. Leave fades out Scenery, so in there
        // they would vanish before Deliver could move them.
        cart = Body.Add(new Node { Place = CartPlace with { X = -420 } });
        // The body tilts around the front wheel.
        cartBody = cart.Add(new Node { X = 137 });
        PutIntoCart("shop/DayGift1", x: -285, size: 230, turn: 12);
        PutIntoCart("shop/DayGift2", x: 25, size: 230, turn: -12);
        PutIntoCart(toCollectRewards.AmountOf(RewardTypes.Coin) > 0 ? "shop/CoinPack2" : "shop/DayGift3", x: -130, size: 290, turn: 0);
        // The pivot is a point of the picture as a fraction of its size. It lies on the origin of
        // cartBody, where the front wheel is, so the cart tilts around that wheel.
        cartBody.Add(new Sprite(ui.Art["shop/Cart"]) { Size = new(CartSize), Pivot = new Vector2(386, 444) / 512 });
        wheels = [.. new[] { -137, 137 }.Select(x => cart.Add(new Sprite(ui.Art["shop/CartWheel"]) { X = x, Size = new(WheelSize) }))];
        AddHint(ui.Texts["Rewards/TapToContinue"]);

        void PutIntoCart(string picture, float x, float size, float turn) =>
            cartBody.Add(new Sprite(ui.Art[picture]) { Place = new(x, -450), Size = new(size), Turn = turn });
    }

    protected override IEnumerable<Wait> PlayEntrance()
    {
        // Prepares the pictures in their full size while the cart rolls. Otherwise the goods would be blurred when they land.
        foreach (var item in Items)
        {
            item.Scale = 1;
            Stage.Prepare(item);
            item.Scale = 0;
        }
        Stage.Sound("TabSwipeRight");
        Roll(CartPlace.X, RollTime, AutoEase.CubeOut);
        cartBody.Begin().Wait(0.25).RotateTo(-6, 0.25).Then().RotateTo(0, 0.35, AutoEase.BackOut);
        yield return Wait.Seconds(RollTime);
        CelebrateOnce();

        var dice = Ui.ItemMover.Dice;
        var lastLanding = Clock.Now;
        foreach (var (i, item) in Items.Index())
        {
            var seconds = dice.Between(0.5, 0.8);
            // An earlier item can land after a later one: a jump of 0.8 seconds from 0 ends at
            // 0.8, while one of 0.5 seconds from 0.1 ends at 0.6. So the latest landing is kept,
            // not the last one computed.
            lastLanding = Math.Max(lastLanding, Clock.Now + seconds);
            Stage.Sound("PowerTrail");
            cartBody.Begin().ScaleTo(1.03f, 0.95f, 0.05).Then().ScaleTo(1, 1, 0.12);
            var height = (float)dice.Between(120, 220);
            OntoCard(i, seconds, height).Then(() =>
            {
                // After a press, FinishEntrance has already put the goods on their cards, so a
                // late landing makes no more noise.
                if (HasArrived) return;
                Ui.ItemMover.PlayHitParticle(item.Place);
                Stage.Sound("BellReach");
                rewardUIs[i].Grow(1.08f, 0.08).Then().Shrink(1, 0.15);
            });
            yield return Wait.Seconds(dice.Between(0.1, 0.2));
        }
        leavesAt = Clock.Now + SecondsToStay;
        // A frame longer, so that the entrance ends after the last landing.
        yield return Wait.Seconds(lastLanding - Clock.Now + Clock.Frame);
    }

    protected override void FinishEntrance()
    {
        CelebrateOnce();
        // Brings in a cart that was still rolling. One that has arrived stays as it is, since its
        // place and the angle of its wheels, -720, are the same as before.
        Roll(CartPlace.X, 0.1, AutoEase.QuadOut);
        for (var i = 0; i < Items.Count; i++) OntoCard(i, seconds: 0.15, height: 0);
        foreach (var card in rewardUIs) card.Add(new ImageShineController(Ui, card.Size, corner: 40));
        // A press may call Continue before this timer does. Leave then ignores the second call.
        Clock.After(leavesAt is null ? SecondsToStay : leavesAt.Value - Clock.Now, Continue, Life);
    }

    /// <summary>
    /// Only the granted rewards are passed on. The extras are listed as lives with an amount of 0
    /// just to get a cell, and Deliver finds them through Items.
    /// </summary>
    protected override void Continue() => Leave(toCollectRewards, Deliver);

    private Panel AddCard(Vector2 place) =>
        Body.Add(new Panel(Ui.Art["shop/ItemCardGold"]) { Place = place, Size = arch.Size * new Vector2(0.96f, 1.04f), Opacity = 0 });

    private void CelebrateOnce()
    {
        if (isCelebrated) return;
        isCelebrated = true;
        Stage.Sound("ChestOpenClip");
        Celebrate();
    }

    /// <summary>
    /// The wheels end at -720 degrees when x is CartPlace.X. For the exit at 1560, the way of 995
    /// is divided by a circumference of about 459, which adds about 781 degrees and gives -1501.
    /// </summary>
    private void Roll(float x, double seconds, Easer ease)
    {
        cart.MoveTo(x, CartPlace.Y, seconds, ease);
        // On the way in, the wheels turn twice. After that, they turn by the distance that they roll.
        var turn = (CartPlace.X - x) / (MathF.PI * WheelSize) * 360 - 720;
        foreach (var wheel in wheels) wheel.RotateTo(turn, seconds, ease);
    }

    private NodeMotion OntoCard(int i, double seconds, float height)
    {
        rewardUIs[i].FadeIn(seconds);
        return Items[i].Begin().JumpTo(rewardUIs[i].X, rewardUIs[i].Y - arch.Size * 0.04f, height, seconds, ease: AutoEase.SineIn)
            .Grow(1, seconds / 2);
    }

    private IEnumerable<Wait> Deliver(Flight flight)
    {
        Stage.Sound("TabSwipeRight");
        Roll(1560, 0.55, AutoEase.BackIn);
        var dice = Ui.ItemMover.Dice;
        var wait = 0.2;
        foreach (var (i, item) in Items.Index())
        {
            var extra = i < toCollectRewards.Count ? null : extras[i - toCollectRewards.Count];
            // An extra whose Target is missing or returns null falls back to the target for its
            // listed type, Life.
            var target = extra?.Target?.Invoke() ?? Ui.ItemMover.FlightTargets.For(item.Reward.SelectRewardType, flight.Underway);
            rewardUIs[i].Begin().Wait(wait).FadeOut(0.3).Shrink(0.8f, 0.3);
            // The item waits as long as its card does, so the card starts to fade just when the
            // item takes off.
            var motion = flight.Adopt(item).Begin().Wait(wait);
            flight.Send(motion, item, target, seconds: dice.Between(0.7, 0.9), AutoEase.SineIn, endScale: 0.7f);
            wait += dice.Between(0.08, 0.15);
        }
        yield return Wait.Seconds(0.55);
    }
}
