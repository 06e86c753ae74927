using System.Numerics;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>A room on the stage: the bare shell, its spots, and the baker with her dog.</summary>
public sealed class AreaDecorationObjectsManager : Node
{
    /// <summary>People are drawn over the rug and under the lamps.</summary>
    private const int PeopleOrder = 65;

    public AreaContent Content { get; }

    /// <summary>The number of surface units in a room unit.</summary>
    public float Unit { get; }

    public IReadOnlyList<DecorationObject> AreaDecorationObjects { get; }
    public CharacterFadeController CharacterDecorationObject { get; }

    /// <summary>Null, like <see cref="Animations"/>, in a room that is only a picture and plays nothing.</summary>
    public SkippableMotions? SkippableMotions { get; init; }

    public ClipLibrary? Animations { get; init; }

    private readonly Stage stage;
    private readonly Node back;
    private readonly Sprite shell;
    private readonly Particles particles;

    public AreaDecorationObjectsManager(Stage stage, AreaContent content, float unit = Camera2D.WorldUnit / Camera2D.RoomUnitsPerWorldUnit)
    {
        this.stage = stage;
        Content = content;
        Unit = unit;
        Pivot = TopLeft;
        Clock = stage.Clocks.Real;
        Size = new Vector2(content.Layout.Width, content.Layout.Height) * unit;
        back = Add(new Node { Size = Size, Pivot = TopLeft, IsStill = true });
        shell = back.Add(new Sprite(stage.Gallery[content.PictureOf("Room")]) { Size = Size, Pivot = TopLeft, Order = int.MinValue });
        AreaDecorationObjects = [.. content.AreaTasks.Select(task => new DecorationObject(this, stage.Gallery, task))];
        foreach (var spot in AreaDecorationObjects) (spot.Order < PeopleOrder ? back : this).Add(spot);
        CharacterDecorationObject = Add(new CharacterFadeController(stage.Gallery, this) { Order = PeopleOrder });
        particles = Add(new Particles(stage.Gallery, new Dice(seed: 1))
        { Order = int.MaxValue, Expected = [RoomBursts.Dust, RoomBursts.Sparkles] });
    }

    public Vector2 PlaceOf(Point2 point) => new Vector2(point.X, Content.Layout.Height - point.Y) * Unit;

    /// <summary>Converts an x in the room's files to one of the camera.</summary>
    public float WorldXOf(float roomX) => (roomX - Content.Layout.Width / 2) / Camera2D.RoomUnitsPerWorldUnit;

    public DecorationObject? GetDecorationObjectByTaskId(int task) =>
        AreaDecorationObjects.FirstOrDefault(spot => spot.Task.LocalNo == task);

    /// <summary>Gives all spots their looks, and the people their places.</summary>
    /// <param name="record">If null, no task is done.</param>
    /// <param name="isFinished">Whether every task counts as done, whatever the record says.</param>
    public void InitializeObjectStates(AreaSaveData? record, bool isFinished = false)
    {
        foreach (var spot in AreaDecorationObjects)
            spot.InitializeObjectStates(IsDone(spot.Task.LocalNo), record?.GetTaskChoice(spot.Task.LocalNo) ?? -1);
        CharacterDecorationObject.TakePlaces(IsDone, walks: false);

        bool IsDone(int task) => isFinished || (record?.IsTaskCompleted(task) ?? false);
    }

    internal void Sound(string name)
    {
        if (name.Length > 0 && !SkippableMotions!.IsSkipping) stage.Sound(name);
    }

    internal void PlayBurst(Burst burst, Vector2 place)
    {
        if (!SkippableMotions!.IsSkipping) particles.Play(burst, place.X, place.Y);
    }

    // The room is stretched, not shaken, because nothing beyond its edges may come into view.
    internal void Bounce()
    {
        if (SkippableMotions!.IsSkipping) return;
        Begin().Change(0.28, t =>
        {
            var swell = (float)(Math.Abs(Math.Sin(t * 2 * Math.PI)) * (1 - t)) * 0.01f;
            Stretch = new(1, 1 + swell);
            Place = new(0, -Height * swell * 0.1f);
        }, AutoEase.Linear);
    }

    /// <summary>Redraws the back of the room in every frame from now on, because something in it moves.</summary>
    internal void MarkMoving() => back.IsStill = false;

    internal void MarkStillIfAtRest() => back.IsStill = !AreaDecorationObjects.Any(spot => spot.IsAnimating);

    // While a spot is about to change, the pictures of all spots are kept ready. As soon as something moves, the back of the room is drawn
    // from them, and no longer from one cached picture.
    protected override void Paint(Painter painter)
    {
        if (!AreaDecorationObjects.Any(spot => spot.IsAboutToChange)) return;
        painter.Prepare(shell.Picture, shell.Width, shell.Height);
        foreach (var spot in AreaDecorationObjects)
            for (var i = 0; i < spot.Children.Count; i++)
                if (spot.Children[i] is SpotLook look && (look.IsVisible || spot.IsAboutToChange))
                    painter.Prepare(look.Picture, look.Width, look.Height);
    }
}
