using System.Numerics;
using System.Reflection;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.DevTools.Driving;

/// <summary>Reads a stage as a player does: the words on it, what can be pressed, and where.</summary>
public sealed class StageReader(Stage stage, InputRouter input)
{
    /// <summary>The places at which a press on a control is tried, as shares of its size. The middle may be covered.</summary>
    private static readonly Vector2[] Spots =
    [
        new(0.5f, 0.5f), new(0.5f, 0.8f), new(0.5f, 0.2f), new(0.2f, 0.5f), new(0.8f, 0.5f),
        new(0.05f, 0.95f), new(0.95f, 0.95f), new(0.05f, 0.05f), new(0.95f, 0.05f),
    ];

    private readonly Dictionary<Type, bool> reactsByType = [];

    /// <summary>All words on the surface, from back to front.</summary>
    public List<string> Texts(Node? inside = null) =>
        [.. Shown(inside ?? stage.Root, includes: _ => true).OfType<Label>().Where(label => IsInView(label, label.Size / 2)).Select(WordsOf)
            .Where(words => words.Length > 0)];

    /// <summary>
    /// The controls that react to a press and aren't behind a panel, from front to back. They may be covered, or scrolled away.
    /// </summary>
    public List<Offer> Offers() => [.. input.FrontToBack().Where(control => ReactsToPress(control) && IsShown(control)).Select(OfferOf)];

    /// <summary>The controls that a player can reach, if need be by scrolling, from front to back.</summary>
    public List<Offer> Pressable()
    {
        var controls = input.FrontToBack();
        return Offers().FindAll(offer =>
            offer.Control.IsEnabled && (SpotOn(offer.Control, controls) is not null || IsScrolledAway(offer.Control)));
    }

    /// <summary>The lists that a player can scroll, from front to back.</summary>
    public List<ScrollView> Lists() =>
        [.. input.FrontToBack().OfType<ScrollView>().Where(list => list.End > 0 && IsShown(list) && CanBeMoved(list))];

    /// <summary>Returns a point of the surface at which a press reaches this control, or null if there is none.</summary>
    public Vector2? SpotOn(Control control) => SpotOn(control, input.FrontToBack());

    /// <summary>The controls without words or a name, including those behind a panel.</summary>
    public IEnumerable<Control> Nameless() =>
        Shown(stage.Root, includes: _ => true).OfType<Control>().Where(control => ReactsToPress(control) && OfferOf(control).IsNameless);

    /// <summary>The labels that are drawn, including those that are scrolled away.</summary>
    internal static IEnumerable<Label> Labels(Node root) => Shown(root, includes: _ => true).OfType<Label>();

    private static Vector2? SpotOn(Control control, List<Control> controls)
    {
        foreach (var spot in Spots)
        {
            var place = control.ToSurface(control.Size * spot);
            if (IsInView(control, control.Size * spot) && InputRouter.At(place, controls) == control) return place;
        }
        return null;
    }

    private bool IsScrolledAway(Control control) =>
        !IsInView(control, control.Size / 2) && Holders(control).OfType<ScrollView>().Any(list => list.End > 0 && CanBeMoved(list));

    private bool CanBeMoved(ScrollView list) =>
        IsInView(list, list.Size / 2) && InputRouter.At(list.ToSurface(list.Size / 2), input.FrontToBack()) is { } front
        && (front == list || Holders(front).Contains(list));

    private Offer OfferOf(Control control)
    {
        return new(control, [.. Shown(control, IsOwnPart).OfType<Label>().Select(WordsOf).Where(words => words.Length > 0)]);

        // The words of a button inside belong to that button.
        bool IsOwnPart(Node node) => node == control || node is not Control inner || !ReactsToPress(inner);
    }

    // A control reacts to a press if its class overrides a press method. Panels and lists don't count: they only close or scroll.
    private bool ReactsToPress(Control control)
    {
        var type = control.GetType();
        if (!reactsByType.TryGetValue(type, out var reacts))
        {
            reacts = Has("PressBegins") || Has("PressEnds");
            reactsByType[type] = reacts;
        }
        return reacts;

        bool Has(string method)
        {
            var owner = type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType;
            return owner != typeof(Control) && owner != typeof(Popup) && !typeof(ScrollView).IsAssignableFrom(owner);
        }
    }

    private static List<Node> Shown(Node root, Func<Node, bool> includes)
    {
        var found = new List<Node>();
        Collect(root);
        return found;

        void Collect(Node node)
        {
            if (!IsDrawn(node) || !includes(node)) return;
            found.Add(node);
            for (var i = 0; i < node.Children.Count; i++) Collect(node.Children[i]);
        }
    }

    private static bool IsDrawn(Node node) =>
        node is { IsVisible: true, Opacity: > 0, Stretch: { X: not 0, Y: not 0 } } and not Popup { IsOpen: false };

    private static bool IsShown(Node node) => IsDrawn(node) && Holders(node).All(IsDrawn);

    private static bool IsInView(Node node, Vector2 point)
    {
        var place = node.ToSurface(point);
        return Holders(node).All(holder => !Clips(holder) || holder.Covers(place));

        // The root clips too, because nothing is seen beyond the stage.
        static bool Clips(Node holder) => holder.HidesOverflow || holder.Parent is null;
    }

    internal static IEnumerable<Node> Holders(Node node)
    {
        for (var holder = node.Parent; holder is not null; holder = holder.Parent) yield return holder;
    }

    // An icon within the words is stored as a letter that nobody can type.
    private static string WordsOf(Label label) =>
        string.Join(' ', label.Text.Split([' ', '\n', '\ufffc'], StringSplitOptions.RemoveEmptyEntries));
}
