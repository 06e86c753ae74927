using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// Finds the target that a reward flies to, usually its counter. If that is covered or missing, a temporary counter appears for coins,
/// stars and lives. Other rewards then fly into the backpack.
/// </summary>
internal sealed class FlightTargets(Ui ui)
{
    private const double SecondsToLinger = 0.5;
    private static readonly Vector2 BagPlace = new(540, 1690);

    /// <summary>
    /// In order of registration, which Find relies on: the last match is the newest.
    /// </summary>
    private readonly List<(ItemToMove Kind, Node Node)> targets = [];
    private readonly Dictionary<string, TemporaryTarget> temporary = [];

    public void Register(ItemToMove kind, Node node)
    {
        targets.Add((kind, node));
        node.Life.AtEnd(() => targets.Remove((kind, node)));
    }

    /// <summary>Returns the target that no panel covers, or else the newest one that is shown.</summary>
    public Node? Find(ItemToMove kind)
    {
        var shown = targets.Where(target => target.Kind == kind && IsShown(target.Node)).Select(target => target.Node).ToList();
        return shown.FindLast(IsInFront) ?? shown.LastOrDefault();
    }

    /// <summary>Returns the target for a kind. If it is a temporary one, it stays until <paramref name="life"/> ends.</summary>
    public Node For(RewardTypes kind, Life life)
    {
        var item = ItemMover.RewardTypeToItemMove(kind);
        var target = Find(item);
        if (target is not null && IsInFront(target)) return target;
        // A covered target still helps here: if its parent is a plate, the temporary counter
        // copies that plate's width and place.
        return item is ItemToMove.Coin or ItemToMove.Build or ItemToMove.Heart
            ? ShowTemporary($"{item}", life, () => Counter(item, target?.Parent as CounterPlate))
            : Bag(life);
    }

    public Node Bag(Life life) => ShowTemporary(nameof(Bag), life, () =>
    {
        ui.Stage.Sound("GiftBagReach");
        var stand = new Node { Place = BagPlace };
        var bag = stand.Add(new Sprite(ui.Art["rewards/Backpack"]) { Size = new(290) });
        return new(stand, bag, HiddenOffset: new(0, 420), LeavingSound: "TabSwipeLeft");
    });

    private TemporaryTarget Counter(ItemToMove item, CounterPlate? covered)
    {
        var width = covered?.Width ?? CounterPlate.UsualWidth;
        CounterPlate counter = item == ItemToMove.Heart
            ? new HeartTimerTopPanel(ui, width)
            : new RewardCounter(ui, item == ItemToMove.Coin ? RewardTypes.Coin : RewardTypes.Star, width);
        counter.Place = covered?.ToSurface(covered.Size / 2)
            ?? new(item switch { ItemToMove.Heart => 200, ItemToMove.Coin => 550, _ => 900 }, 74);
        // Over a covered plate the offset is zero, so the counter only fades in. Without one it
        // also slides down from 150 above its place.
        return new(counter, counter.Icon, HiddenOffset: new(0, covered is null ? -150 : 0), LeavingSound: "");
    }

    private Node ShowTemporary(string name, Life life, Func<TemporaryTarget> make)
    {
        // The entry can outlive its node, because only Release removes it. An ended node is
        // therefore replaced.
        if (!temporary.TryGetValue(name, out var shown) || shown.Node.Life.HasEnded)
        {
            shown = make();
            temporary[name] = shown;
            ui.FlightLayer.Add(shown.Node).Order = -1;
            shown.Show(share: 0);
            shown.Node.Begin().Change(0.35, shown.Show, AutoEase.BackOut);
        }
        // Each call counts as a user, even for the same life, and is matched by one Release.
        shown.Users++;
        life.AtEnd(() => ui.Stage.Clocks.Real.After(SecondsToLinger, Release, shown.Node.Life));
        return shown.Target;

        void Release()
        {
            shown.Users--;
            if (shown.Users > 0) return;
            // Forgotten before it moves out, so a request during those 0.3 seconds makes a new
            // target instead of joining one that is leaving.
            temporary.Remove(name);
            if (shown.LeavingSound != "") ui.Stage.Sound(shown.LeavingSound);
            shown.Node.Begin().Change(0.3, t => shown.Show(1 - t), AutoEase.BackIn).Then(shown.Node.Remove);
        }
    }

    private static IEnumerable<Node> NodeAndParents(Node? node)
    {
        for (; node is not null; node = node.Parent) yield return node;
    }

    /// <summary>Whether a node can be seen. Temporary targets, which are on the flight layer, don't count.</summary>
    private bool IsShown(Node node) =>
        NodeAndParents(node).Last() == ui.Stage.Root
            && NodeAndParents(node).All(above => above.IsVisible && above != ui.FlightLayer && above is not Popup { IsOpen: false });

    /// <summary>
    /// Compares the nearest popup around the node with the front panel. With no panel open both are
    /// null, so a node outside all popups is in front.
    /// </summary>
    private bool IsInFront(Node node)
    {
        var frontPanel = ui.Panels.LastOrDefault(panel => panel is not RewardShow { IsLeaving: true });
        return NodeAndParents(node).OfType<Popup>().FirstOrDefault() == frontPanel;
    }

    private sealed record TemporaryTarget(Node Node, Node Target, Vector2 HiddenOffset, string LeavingSound)
    {
        public int Users { get; set; }

        /// <summary>
        /// Read once at construction, so the node must have its final place before the record is
        /// made.
        /// </summary>
        private readonly Vector2 rest = Node.Place;

        public void Show(double share)
        {
            // At share 0.5 the bag is 210 below its rest and already opaque. The easing can take
            // the share past 1, which overshoots the place, while the opacity is clamped.
            Node.Place = rest + HiddenOffset * (float)(1 - share);
            Node.Opacity = (float)Math.Clamp(share * 2, 0, 1);
        }
    }
}
