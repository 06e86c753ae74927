using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>The ways in which rewards move during a <see cref="Flight"/>.</summary>
internal static class FlightSteps
{
    public const float CellSize = 220;

    private const int MaxInABurst = 10;
    private const float Spread = 130;
    private const float RiseBeforeBag = 130;
    private const double GapInSpawn = 0.1;
    private const double ScaleTime = 0.3;
    private const double DelayBeforeJump = 0.4;

    private static readonly Colour DullGold = Colour.Of("#655d36");

    /// <summary>Coins or stars appear in a heap, and fly to their counter one after another. Each carries a share of the amount.</summary>
    /// <param name="pace">The speed, where 1 is the usual.</param>
    /// <param name="sound">The sound of each landing, if it isn't the usual one.</param>
    public static IEnumerable<Wait> Burst(
        this Flight flight, RewardDataType reward, Vector2 from, float scale = 1, double pace = 1, string? sound = null)
    {
        var ui = flight.Ui;
        var (kind, amount) = reward;
        var count = Math.Min(amount, MaxInABurst);
        if (count <= 0) yield break;
        var isCoin = kind == RewardTypes.Coin;
        var target = ui.ItemMover.FlightTargets.For(kind, flight.Underway);
        var dice = ui.ItemMover.Dice;
        ui.Stage.Sound(isCoin ? "CoinAppear" : "HammerSpkMainScreen");
        for (var i = 0; i < count; i++)
        {
            var place = from + new Vector2((float)dice.Between(-Spread, Spread), (float)dice.Between(-Spread, Spread));
            var piece = flight.Add(ui.ItemMover.Pool.SpawnThis($"{kind}") as Sprite ?? new Sprite(ui.Art.GetRewardSprite(kind)));
            piece.Place = isCoin ? place : from;
            piece.Scale = 0;
            var motion = isCoin ? CollectCoin(piece, scale, pace) : flight.StartStarAnimation(piece, place, scale, pace);
            flight.Jump(motion, piece, target, height: 0, 1 / pace, AutoEase.BackIn).Shrink(0.8f, 1 / pace, AutoEase.CubeIn);

            // The last piece carries what the division leaves over.
            var share = amount / count;
            if (i == count - 1) share = amount - share * (count - 1);
            flight.LandAfter(motion, piece, target, sound ?? (isCoin ? "CoinCollect" : "StarAdd"), new(kind, share));
            yield return Wait.Seconds(GapInSpawn / pace);
        }
    }

    /// <summary>A reward appears at a point, waits a moment, and jumps to its counter or into the backpack.</summary>
    public static IEnumerable<Wait> ToCounter(this Flight flight, RewardDataType reward, Vector2 from, float scale = 1)
    {
        if (reward.SelectRewardType is RewardTypes.Coin or RewardTypes.Star) return flight.Burst(reward, from, scale);
        var cell = flight.SpringUp(reward, from, scale, out var motion);
        var target = flight.Ui.ItemMover.FlightTargets.For(reward.SelectRewardType, flight.Underway);
        flight.Send(motion.Wait(0.15), cell, target, seconds: 0.8, AutoEase.QuadIn);
        return [];
    }

    /// <summary>The backpack appears, and the rewards jump into it one after another.</summary>
    public static IEnumerable<Wait> IntoBag(this Flight flight, RewardList rewards, Vector2 from, float scale = 1, float endScale = 1)
    {
        if (rewards.Count == 0) yield break;
        var bag = flight.Ui.ItemMover.FlightTargets.Bag(flight.Underway);
        yield return Wait.Seconds(0.2);
        foreach (var (reward, place) in rewards.Zip(Vexo_RewardsPositionGetter.GetRewardsPositions(from, rewards.Count, CellSize * scale)))
        {
            var cell = flight.SpringUp(reward, from, scale, out var motion);
            motion.MoveTo(place.X, place.Y - RiseBeforeBag, 0.4);
            if (reward.Amount > 0) cell.Amount.Text = $"+{cell.Amount.Text.TrimStart('x')}";
            motion.Then(() => flight.Ui.Stage.Sound("BellReach"));
            flight.Send(motion, cell, bag, seconds: 0.8, AutoEase.CubeIn, endScale, shrinkSeconds: 0.2);
            yield return Wait.Seconds(0.4);
        }
    }

    /// <summary>
    /// Ends a cell's motion with a jump onto a target. The arc goes over the top to a lower target, and from underneath to a higher one.
    /// </summary>
    public static void Send(
        this Flight flight, NodeMotion motion, RewardCell cell, Node target, double seconds, Easer ease, float endScale = 0.5f,
        double? shrinkSeconds = null)
    {
        var height = Flight.MiddleOf(target).Y < cell.Y ? -220 : 380;
        motion.Then(() => flight.Ui.ItemMover.AddTrailPartilce(cell));
        flight.Jump(motion, cell, target, height, seconds, ease).Shrink(endScale, shrinkSeconds ?? seconds, AutoEase.CubeIn);
        var isLife = cell.Reward.SelectRewardType is RewardTypes.Life or RewardTypes.Unlimited_Life;
        flight.LandAfter(motion, cell, target, isLife ? "UiHeartCollect" : "PowerGoInButton", cell.Reward);
    }

    /// <summary>Rewards rise from a point, one after another and side by side, and disappear.</summary>
    public static IEnumerable<Wait> Rise(this Flight flight, RewardList rewards, Vector2 from)
    {
        const float size = 170;
        var places = Vexo_RewardsPositionGetter.GetRewardsPositions(from, rewards.Count, size);
        foreach (var (i, reward) in rewards.Index())
        {
            if (i > 0) yield return Wait.Seconds(0.5);
            var cell = flight.Add(new RewardCell(flight.Ui, reward, size) { Place = places[i], Scale = 0 });
            flight.Ui.Stage.Sound("PowerTrail");
            cell.Grow(1.2f, 0.2).Then().Shrink(1, 0.2).Wait(0.5).Shrink(0.4f, 0.2, AutoEase.BackIn).FadeOut(0.2, AutoEase.QuadIn);
            flight.LandAfter(cell.Begin().MoveBy(0, -200, 1.1), cell, target: null, sound: "", reward);
        }
    }

    /// <summary>A coin fades in at its place in the heap, brightens, and waits.</summary>
    private static NodeMotion CollectCoin(Sprite coinSprite, float scale, double pace)
    {
        coinSprite.Size = new(116);
        coinSprite.Opacity = 0;
        coinSprite.Begin().Change(0.5 / pace, t => coinSprite.Tint = DullGold.Fade(1 - (float)t));
        var seconds = ScaleTime / pace;
        return coinSprite.Grow(scale, seconds, AutoEase.BackOut).FadeIn(seconds).Wait(DelayBeforeJump / pace);
    }

    /// <summary>A star hops aside and grows. After that, it spins and sparkles.</summary>
    private static NodeMotion StartStarAnimation(this Flight flight, Sprite star, Vector2 place, float scale, double pace)
    {
        star.Size = new(130);
        var hop = star.Begin().JumpTo(place.X, place.Y, 130, 0.4 / pace).Grow(1.4f * scale, 0.4 / pace);
        return hop.Then().Shrink(scale, 0.3 / pace).Then(() =>
        {
            flight.Ui.ItemMover.AddTrailPartilce(star);
            star.RotateTo(360, 1 / pace, AutoEase.QuadIn);
        });
    }

    /// <summary>Lets a reward grow out of a point.</summary>
    private static RewardCell SpringUp(this Flight flight, RewardDataType reward, Vector2 from, float scale, out NodeMotion motion)
    {
        var cell = flight.Add(new RewardCell(flight.Ui, reward, CellSize) { Place = from, Scale = 0 });
        flight.Ui.ItemMover.PlayHitParticle(from);
        flight.Ui.Stage.Sound("PowerTrail");
        motion = cell.Grow(scale, 0.4, AutoEase.BackOut);
        return cell;
    }
}
