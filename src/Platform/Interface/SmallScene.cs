using System.Numerics;
using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;
using Assembly = System.Reflection.Assembly;

namespace Dornapel.Platform.Interface;

/// <summary>
/// A single element or panel, with steps that use it as a player would. A person can click through the steps to judge its looks,
/// <c>./play shot</c> can draw it after any of them, and the tests run them all. To write a small scene, only derive from this class.
/// </summary>
public abstract class SmallScene
{
    /// <summary>The time in seconds after which the expectations of a step must be met.</summary>
    public const double StepTime = 1;

    public IReadOnlyList<(string Name, Action Run)> Steps => steps;

    protected Stage Stage { get; private set; } = null!;

    protected InputRouter Input { get; private set; } = null!;

    /// <summary>The node to which <see cref="Add"/> adds.</summary>
    protected virtual Node Ground => Stage.Root;

    private readonly List<(string Name, Action Run)> steps = [];
    private readonly List<(int Step, string What, Func<bool> Holds)> expectations = [];

    /// <summary>The small scenes in these assemblies, by name.</summary>
    public static SortedDictionary<string, Func<SmallScene>> In(params IEnumerable<Assembly> parts) => new(parts
        .SelectMany(part => part.GetTypes())
        .Where(type => type.IsSubclassOf(typeof(SmallScene)) && !type.IsAbstract)
        .ToDictionary(NameOf, type => (Func<SmallScene>)(() => (SmallScene)Activator.CreateInstance(type)!)));

    public void Open(Stage stage, InputRouter input)
    {
        Stage = stage;
        Input = input;
        var wallpaper = stage.Root.Add(new Sprite(stage.Gallery["backdrops/Wallpaper"]) { Anchor = new(0.5f) });
        wallpaper.Size *= stage.Root.Height / wallpaper.Height;
        Build();
    }

    /// <summary>Lets time pass without drawing. Everything still moves.</summary>
    public void AdvanceTime(double seconds)
    {
        // An answer of the server may cause further requests, so a single delivery isn't enough.
        for (var delivery = 0; delivery < 100; delivery++) Stage.Clocks.Mailbox.Deliver();
        Stage.Clocks.Advance(seconds);
        Stage.Clocks.Real.ShowMotions();
        Stage.Clocks.Game.ShowMotions();
    }

    /// <summary>The expectations that aren't met after this number of steps.</summary>
    public IEnumerable<string> Failures(int stepsDone) =>
        expectations.Where(expectation => expectation.Step == stepsDone && !expectation.Holds()).Select(expectation => expectation.What);

    /// <summary>Puts everything on the stage, and defines the steps.</summary>
    protected abstract void Build();

    protected T Add<T>(T node, float x, float y) where T : Node
    {
        node.Place = new(x, y);
        return Ground.Add(node);
    }

    protected void Step(string name, Action run) => steps.Add((name, run));

    /// <summary>Adds a step in which the player does nothing.</summary>
    protected void LetTimePass(string name) => Step(name, () => { });

    /// <summary>Adds a condition that must be met after the previous step.</summary>
    protected void Expect(string what, Func<bool> holds) => expectations.Add((steps.Count, what, holds));

    protected void Click(Node node)
    {
        Point(PointerPhase.Down, MiddleOf(node));
        Point(PointerPhase.Up, MiddleOf(node));
    }

    /// <summary>Clicks the node with this name or text, wherever it is. If there are several, clicks the one in front.</summary>
    protected void Tap(string words) =>
        Click(Stage.Root.VisibleTree().Last(node => node.Name == words || (node as Label)?.Text == words));

    /// <summary>Presses on a node and lets go elsewhere, with some frames in between.</summary>
    protected void Drag(Node node, float right, float down, int frames = 8)
    {
        var start = MiddleOf(node);
        Point(PointerPhase.Down, start);
        for (var i = 1; i <= frames; i++)
        {
            AdvanceTime(1 / 60.0);
            Point(PointerPhase.Move, start + new Vector2(right, down) * i / frames);
        }
        Point(PointerPhase.Up, start + new Vector2(right, down));
    }

    protected void Point(PointerPhase phase, Vector2 place) => Input.Take(new Pointer(phase, place));

    protected void Type(string text) => Input.Take(new TypedText(text));

    protected void Type(params IEnumerable<Key> keys)
    {
        foreach (var key in keys) Input.Take(new KeyPress(key));
    }

    protected static Vector2 MiddleOf(Node node) => (node.ToSurface(default) + node.ToSurface(node.Size)) / 2;

    private static string NameOf(Type scene) => scene.Name.EndsWith("Scene", StringComparison.Ordinal) ? scene.Name[..^5] : scene.Name;
}
