using System.Numerics;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>A room as it is seen: the shell, its spots, and the baker with her dog.</summary>
public sealed class AreaDecorationObjectsManager : Node
{
    /// <summary>People stand on the rug and under the lamps.</summary>
    private const int PeopleOrder = 65;

    public AreaContent Content { get; }

    /// <summary>Surface units to a room unit.</summary>
    public float Unit { get; }

    public IReadOnlyList<DecorationObject> AreaDecorationObjects { get; }
    public CharacterFadeController CharacterDecorationObject { get; }

    /// <summary>A room that is only a picture has neither these nor <see cref="Animations"/>, and plays nothing.</summary>
    public Shows? Shows { get; init; }

    public ClipLibrary? Animations { get; init; }

    private readonly Stage stage;
    private readonly Node back;
    private readonly Sprite shell;
    private readonly Particles particles;

    public AreaDecorationObjectsManager(Stage stage, AreaContent content, float unit = Camera2D.WorldUnit / 100)
    {
        this.stage = stage;
        Content = content;
        Unit = unit;
        Pivot = default;
        Clock = stage.Clocks.Real;
        Size = new Vector2(content.Layout.Width, content.Layout.Height) * unit;
        back = Add(new Node { Size = Size, Pivot = default, IsStill = true });
        shell = back.Add(new Sprite(stage.Gallery[content.PictureOf("Room")]) { Size = Size, Pivot = default, Order = int.MinValue });
        AreaDecorationObjects = [.. content.AreaTasks.Select(task => new DecorationObject(this, stage.Gallery, task))];
        foreach (var spot in AreaDecorationObjects) (spot.Order < PeopleOrder ? back : this).Add(spot);
        CharacterDecorationObject = Add(new CharacterFadeController(stage.Gallery, this) { Order = PeopleOrder });
        particles = Add(new Particles(stage.Gallery, new Dice(1))
        { Order = int.MaxValue, Expected = [RoomBursts.Dust, RoomBursts.Sparkles] });
    }

    public Vector2 PlaceOf(Point2 point) => new Vector2(point.X, Content.Layout.Height - point.Y) * Unit;

    /// <summary>For the camera.</summary>
    public float WorldXOf(float roomX) => (roomX - Content.Layout.Width / 2) / 100;

    public DecorationObject? GetDecorationObjectByTaskId(int task) =>
        AreaDecorationObjects.FirstOrDefault(spot => spot.Task.LocalNo == task);

    /// <summary>Every spot takes the look that the record gives it; without one, its old look.</summary>
    /// <param name="isFinished">Every task counts as done.</param>
    public void InitializeObjectStates(AreaSaveData? record, bool isFinished = false)
    {
        foreach (var spot in AreaDecorationObjects)
            spot.InitializeObjectStates(IsDone(spot.Task.LocalNo), record?.GetTaskChoice(spot.Task.LocalNo) ?? -1);
        CharacterDecorationObject.TakePlaces(IsDone, walks: false);

        bool IsDone(int task) => isFinished || (record?.IsTaskCompleted(task) ?? false);
    }

    internal void Sound(string name)
    {
        if (name.Length > 0 && !Shows!.IsSkipping) stage.Sound(name);
    }

    internal void Spray(Burst burst, Vector2 place)
    {
        if (!Shows!.IsSkipping) particles.Play(burst, place.X, place.Y);
    }

    // A swell, not a shake: nothing beyond the room's edges may come into view.
    internal void Quake()
    {
        if (Shows!.IsSkipping) return;
        Begin().Change(0.28, t =>
        {
            var swell = (float)(Math.Abs(Math.Sin(t * 2 * Math.PI)) * (1 - t)) * 0.01f;
            Stretch = new(1, 1 + swell);
            Place = new(0, -Height * swell * 0.1f);
        }, AutoEase.Linear);
    }

    /// <summary>Something is about to move: the kept picture would have to be made anew for every frame.</summary>
    internal void Stir() => back.IsStill = false;

    internal void Settle() => back.IsStill = !AreaDecorationObjects.Any(spot => spot.IsAnimating);

    // What went into the kept picture is not drawn again, and would be missing when that gives way to something that moves.
    protected override void Paint(Painter painter)
    {
        if (!AreaDecorationObjects.Any(spot => spot.IsExpected)) return;
        painter.Keep(shell.Picture, shell.Width, shell.Height);
        foreach (var spot in AreaDecorationObjects)
            for (var i = 0; i < spot.Children.Count; i++)
                if (spot.Children[i] is SpotLook look && (look.IsVisible || spot.IsExpected))
                    painter.Keep(look.Picture, look.Width, look.Height);
    }
}
