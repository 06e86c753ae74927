using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>
/// Keeps bubbles over their spots while the room moves. If a spot is out of view, its bubble waits at that edge, and is smaller.
/// </summary>
public sealed class BubbleLayer : RoomScroller
{
    private const float Edge = 104;
    private const float MinY = 490;
    private const float MaxY = 1700;
    private const double PopDelay = 0.25;

    public IReadOnlyList<RoomBubble> GetActiveTaskThumbs => [.. Children.OfType<RoomBubble>().Where(bubble => bubble.IsSolid)];

    private readonly AreaDecorationObjectsManager room;

    public BubbleLayer(Camera2D camera, AreaDecorationObjectsManager room) : base(camera)
    {
        this.room = room;
        camera.Moved += Arrange;
        Life.AtEnd(() => camera.Moved -= Arrange);
    }

    public void Show(IEnumerable<RoomBubble> bubbles)
    {
        HideThumb();
        foreach (var (taskIconCount, bubble) in bubbles.Index()) Add(bubble).SetupMergeGoalHotspot(taskIconCount * PopDelay);
        Arrange();
    }

    public void HideThumb(RoomBubble? but = null)
    {
        foreach (var bubble in GetActiveTaskThumbs.Where(bubble => bubble != but)) bubble.CompleteMergeGoal();
    }

    private void Arrange()
    {
        var placed = new List<RoomBubble>();
        foreach (var bubble in Children.OfType<RoomBubble>().OrderByDescending(bubble => bubble.Spot.Spot.TIcon.Y))
        {
            var tip = Camera.ToSurface(room.PlaceOf(bubble.Spot.Spot.TIcon));
            var x = Math.Clamp(tip.X, Edge, Width - Edge);
            var y = Math.Clamp(tip.Y, MinY, MaxY);
            bubble.Scale = float.Lerp(1, 0.72f, Math.Min(1, Math.Abs(tip.X - x) / 160));

            // A bubble moves down to make room for one above it. It does so gradually, so that nothing jumps while the room is dragged.
            foreach (var other in placed.Where(other => other.IsSolid))
            {
                var nearness = Math.Clamp((230 - Math.Abs(other.X - x)) / 80, 0, 1);
                y = float.Lerp(y, Math.Max(y, other.Y + 280 * bubble.Scale), nearness);
            }

            bubble.Place = new(x, Math.Min(y, Height - 40));
            placed.Add(bubble);
        }
    }
}
