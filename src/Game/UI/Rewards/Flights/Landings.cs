/*
 * Keeps the registered counters and picks where a flight ends. A counter that no panel covers is
 * used as it is. Otherwise Invite puts a temporary Guest on the flight layer: a counter for coins,
 * stars or lives, the bag for everything else. Callers share a guest by its name, and Users counts
 * them. When a caller's life ends, its share is given back after a short wait, and the last one to
 * go makes the guest leave.
 */
using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// Finds what a reward lands on. Where its counter is not in sight, one comes for as long as it is needed; what has no counter goes
/// into the backpack.
/// </summary>
internal sealed class Landings(Ui ui)
{
    private const double Lingers = 0.5;
    private static readonly Vector2 BagPlace = new(540, 1690);

    private readonly List<(ItemToMove Kind, Node Node)> itemAndPosition = [];
    private readonly Dictionary<string, Guest> guests = [];

    public void Register(ItemToMove kind, Node node)
    {
        itemAndPosition.Add((kind, node));
        node.Life.AtEnd(() => itemAndPosition.Remove((kind, node)));
    }

    /// <summary>The one that no panel covers, or else the newest.</summary>
    public Node? Find(ItemToMove kind)
    {
        var shown = itemAndPosition.Where(target => target.Kind == kind && IsShown(target.Node)).Select(target => target.Node).ToList();
        return shown.FindLast(IsInFront) ?? shown.LastOrDefault();
    }

    /// <summary>It stays until <paramref name="life"/> ends.</summary>
    public Node For(RewardTypes kind, Life life)
    {
        var place = ItemMover.RewardTypeToItemMove(kind);
        var target = Find(place);
        // A covered target is not landed on, but its plate still tells Counter where to stand and
        // how wide to be.
        if (target is not null && IsInFront(target)) return target;
        return place is ItemToMove.Coin or ItemToMove.Build or ItemToMove.Heart
            ? Invite($"{place}", life, () => Counter(place, target?.Parent as CounterPlate))
            : Bag(life);
    }

    public Node Bag(Life life) => Invite(nameof(Bag), life, () =>
    {
        ui.Stage.Sound("GiftBagReach");
        var stand = new Node { Place = BagPlace };
        return new(stand, stand.Add(new Sprite(ui.Art["rewards/Backpack"]) { Size = new(290) }), Away: new(0, 420), "TabSwipeLeft");
    });

    private Guest Counter(ItemToMove place, CounterPlate? covered)
    {
        var width = covered?.Width ?? CounterPlate.UsualWidth;
        CounterPlate counter = place == ItemToMove.Heart
            ? new HeartTimerTopPanel(ui, width)
            : new RewardCounter(ui, place == ItemToMove.Coin ? RewardTypes.Coin : RewardTypes.Star, width);
        counter.Place = covered?.ToSurface(covered.Size / 2)
            ?? new(place switch { ItemToMove.Heart => 200, ItemToMove.Coin => 550, _ => 900 }, 74);
        // Over a covered counter the new one fades in on the same spot; with none in sight it
        // slides down from 150 above.
        return new(counter, counter.Icon, Away: new(0, covered is null ? -150 : 0), "");
    }

    private Node Invite(string name, Life life, Func<Guest> make)
    {
        if (!guests.TryGetValue(name, out var guest) || guest.Node.Life.HasEnded)
        {
            guests[name] = guest = make();
            ui.FlightLayer.Add(guest.Node).Order = -1;
            guest.Show(0);
            guest.Node.Begin().Change(0.35, guest.Show, AutoEase.BackOut);
        }
        guest.Users++;
        life.AtEnd(() => ui.Stage.Clocks.Real.After(Lingers, Release, guest.Node.Life));
        return guest.Target;

        void Release()
        {
            if (--guest.Users > 0) return;
            // The name is freed before the goodbye, so a reward that comes during those 0.3
            // seconds gets a new guest, not the one that is leaving.
            guests.Remove(name);
            if (guest.Goodbye != "") ui.Stage.Sound(guest.Goodbye);
            guest.Node.Begin().Change(0.3, t => guest.Show(1 - t), AutoEase.BackIn).Then(guest.Node.Remove);
        }
    }

    private static IEnumerable<Node> Upward(Node? node)
    {
        for (; node is not null; node = node.Parent) yield return node;
    }

    private bool IsShown(Node node) =>
        Upward(node).Last() == ui.Stage.Root
            && Upward(node).All(above => above.IsVisible && above != ui.FlightLayer && above is not Popup { IsOpen: false });

    /// <summary>
    /// With no panel open both sides are null for a counter on the bare screen, so it is in front.
    /// A reward show that is leaving doesn't count as a cover.
    /// </summary>
    private bool IsInFront(Node node) =>
        Upward(node).OfType<Popup>().FirstOrDefault() == ui.Panels.LastOrDefault(panel => panel is not RewardShow { IsLeaving: true });

    private sealed record Guest(Node Node, Node Target, Vector2 Away, string Goodbye)
    {
        public int Users { get; set; }

        /// <summary>
        /// Read once at construction, so the node's Place must be set before the guest is made.
        /// </summary>
        private readonly Vector2 rest = Node.Place;

        public void Show(double share)
        {
            // For the bag, share 0 gives y = 1690 + 420 = 2110, unseen, and share 0.5 gives 1900
            // at full opacity. BackOut takes the share past 1, so only the opacity is clamped.
            Node.Place = rest + Away * (float)(1 - share);
            Node.Opacity = (float)Math.Clamp(share * 2, 0, 1);
        }
    }
}
