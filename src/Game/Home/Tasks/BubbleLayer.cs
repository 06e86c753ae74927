using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>
/// Keeps bubbles over their spots while the room moves. The bubble of a spot that is out of view waits at the edge, and is smaller.
/// </summary>
public sealed class BubbleLayer : RoomScroller
{
    private const float Edge = 104;
    private const float MinY = 490;
    private const float MaxY = 1700;
    private const float BubbleWidth = 230;
    private const float BubbleHeight = 280;

    /// <summary>The scale of a bubble whose spot is far out of view.</summary>
    private const float ScaleAtEdge = 0.72f;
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
        foreach (var (number, bubble) in bubbles.Index()) Add(bubble).SetupMergeGoalHotspot(wait: number * PopDelay);
        Arrange();
    }

    /// <summary>Hides all bubbles, or all but one.</summary>
    public void HideThumb(RoomBubble? but = null)
    {
        foreach (var bubble in GetActiveTaskThumbs.Where(bubble => bubble != but)) bubble.CompleteMergeGoal();
    }

    private void Arrange()
    {
        var placed = new List<RoomBubble>();
        // In a room's files, y counts upwards.
        var fromTopToBottom = Children.OfType<RoomBubble>().OrderByDescending(bubble => bubble.Spot.Spot.TIcon.Y);
        foreach (var bubble in fromTopToBottom)
        {
            var tip = Camera.ToSurface(room.PlaceOf(bubble.Spot.Spot.TIcon));
            var x = Math.Clamp(tip.X, Edge, Width - Edge);
            var y = Math.Clamp(tip.Y, MinY, MaxY);
            bubble.Scale = float.Lerp(1, ScaleAtEdge, Math.Min(1, Math.Abs(tip.X - x) / 160));

            // A bubble moves down to make room for one above it, unless that one is disappearing. The more the two overlap sideways, the
            // further it moves, so that nothing jumps while the room is dragged.
            foreach (var other in placed.Where(other => other.IsSolid))
            {
                var overlap = Math.Clamp((BubbleWidth - Math.Abs(other.X - x)) / 80, 0, 1);
                y = float.Lerp(y, Math.Max(y, other.Y + BubbleHeight * bubble.Scale), overlap);
            }

            bubble.Place = new(x, Math.Min(y, Height - 40));
            placed.Add(bubble);
        }
    }
}
