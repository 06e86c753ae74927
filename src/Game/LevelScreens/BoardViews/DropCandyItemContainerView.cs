using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Scene;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.LevelScreens;

/// <summary>
/// The sweets and the obstacles on them, drawn from the current state of the rules. Nothing is remembered between frames, so the picture
/// always matches the rules.
/// </summary>
internal sealed class DropCandyItemContainerView(Level level, BoardBrush brush) : Node
{
    /// <summary>A sweet that is scaled by more than this is being moved, and is drawn in front of the others.</summary>
    private const float MinLiftedScale = 1.001f;

    /// <summary>The time that a sweet takes to grow under the player's finger.</summary>
    private const double PressSeconds = 0.06;
    private const float PressedScale = 1.08f;

    /// <summary>The scale of a sweet in ice or jelly.</summary>
    private const float EnclosedScale = 0.8f;

    /// <summary>The scale of a special sweet on the box that holds it.</summary>
    private const float LabelScale = 0.6f;

    private const double GlowPulseSeconds = 1.6;

    private readonly List<DropCandyItemContainerModel> lifted = [];
    private readonly List<DropCandyItemContainerModel> toDrawInOrder = [];
    private readonly HashSet<string> rims = [];

    protected override void Paint(Painter painter)
    {
        lifted.Clear();
        toDrawInOrder.Clear();
        rims.Clear();
        foreach (var square in level.Board.GetAllSquares)
            if (square is { IsBase: true, HasFreePowerBoost: true }) DrawGlow(painter, square.Container!);
        DrawLeaving(painter, isBehind: true);

        foreach (var square in level.Board.GetAllSquares)
        {
            if (!square.IsBase || square.Container is not { } container) continue;
            // Pieces under a block stay hidden until the block is gone.
            if (container.PriorObstacle is { Type: ObstacleItemType.ItemBlockPlaceholderEnum }) continue;
            if (IsLifted(container)) lifted.Add(container);
            else if (container.PriorObstacle is { Kind.EnableCumulativeLayerOrderTL2BR: true }) toDrawInOrder.Add(container);
            else Draw(painter, container);
            if (container.PriorObstacle is { Kind.Rim: { } rim }) rims.Add(rim);
        }

        toDrawInOrder.Sort(FromTopLeft);
        foreach (var container in toDrawInOrder) Draw(painter, container);
        foreach (var rim in rims) brush.DrawBorder(painter, rim, level.Board, pos => level.Board[pos].PriorObstacle?.Kind.Rim == rim);
        DrawLeaving(painter, isBehind: false);
        foreach (var container in lifted) Draw(painter, container);
        foreach (var effect in level.Effects)
            if (IsSinking(effect)) DrawSinking(painter, effect);
    }

    /// <summary>Whether the effect falls into a portal.</summary>
    public static bool IsSinking(Effect effect) => effect is { Motion: FallMotion { IsIntoPortal: true } };

    private static int FromTopLeft(DropCandyItemContainerModel first, DropCandyItemContainerModel second) =>
        (-first.Home.SquareRow, first.Home.SquareCol).CompareTo((-second.Home.SquareRow, second.Home.SquareCol));

    /// <summary>Draws the items that are leaving the board. Ice and jelly stay behind their sweet while they break.</summary>
    private void DrawLeaving(Painter painter, bool isBehind)
    {
        foreach (var leaving in level.Leaving)
        {
            var isIceOrJelly = leaving.Item is BoardCandyObstacleItemModel obstacle && brush.Pictures.FrontOf(obstacle.Type) is not null;
            if (isIceOrJelly == isBehind) brush.Draw(painter, leaving.Item, Stance.At(leaving.Pos.SquareCol, leaving.Pos.SquareRow));
        }
    }

    private bool IsLifted(DropCandyItemContainerModel container) =>
        container.Home == level.Controls.SelectedPos
        || (container.Playing is { IsRunning: true } playing && playing.Clip.PoseOf("", playing.Elapsed).ScaleX > MinLiftedScale)
        || IsHinted(container);

    /// <summary>A hinted sweet leans over its neighbour.</summary>
    private static bool IsHinted(DropCandyItemContainerModel container) =>
        container.DropItemModel?.Playing?.Clip.Name.EndsWith(State.TipPrimary, StringComparison.Ordinal) == true;

    private void Draw(Painter painter, DropCandyItemContainerModel container)
    {
        var entrance = EntranceOf(container);
        if (entrance is { } square) BeginClipBelow(painter, square.X, square.Y);
        var stance = StanceOf(container);
        if (container.Home == level.Controls.SelectedPos) stance = stance.Grown(PressScale());

        // Ice and jelly are drawn behind their sweet, because they would turn it grey. Only their gleam is drawn in front.
        var top = container.PriorObstacle;
        var gleam = top is null || container.DropItemModel is null ? null : brush.Pictures.FrontOf(top.Type);
        var isInIceOrJelly = gleam is not null;
        if (isInIceOrJelly) brush.Draw(painter, top!, Idling(top!, stance));
        var hidesSweet = top is { Kind.HideDrop: true };
        if (container.DropItemModel is { } drop && !hidesSweet) DrawSweet(painter, container, drop, stance, isEnclosed: isInIceOrJelly);

        for (var i = 0; i < container.ObstaclesItemModel.Count; i++)
            if (container.ObstaclesItemModel[i] != top) brush.Draw(painter, container.ObstaclesItemModel[i], stance);
        if (isInIceOrJelly) brush.Draw(painter, gleam!, Idling(top!, stance).With(top!));
        else if (top is not null) brush.Draw(painter, top, Idling(top, stance));
        if (top is { Kind.ShowsPowerUp: true } && container.DropItemModel is { Kind.IsPowerBoost: true } inside)
            DrawLabel(painter, inside, stance.With(top));
        if (entrance is not null) painter.EndClip();
    }

    private void DrawSweet(
        Painter painter, DropCandyItemContainerModel container, DropCandyItemModel drop, Stance stance, bool isEnclosed)
    {
        var place = container.HaltsDrop ? stance : Idling(drop, stance);
        if (isEnclosed) place = place.Grown(EnclosedScale);
        if (container.PriorObstacle is { Kind.MovesDrop: true } obstacle) place = place.With(obstacle);
        if (IsAboutToExplode(drop)) place = Straining(drop, place);
        brush.Draw(painter, drop, place);
        if (drop.IsLadyBugOn) brush.Draw(painter, brush.Pictures["effects/Ladybug"], LadybugOn(place.With(drop)));
    }

    private void DrawLabel(Painter painter, DropCandyItemModel inside, Stance box)
    {
        brush.Draw(painter, brush.Pictures["effects/GlowYellow"], box);
        brush.Draw(painter, inside, box.Grown(LabelScale));
    }

    private Stance StanceOf(DropCandyItemContainerModel container)
    {
        if (container.Motion is not { } motion) return Stance.At(container.Home.SquareCol, container.Home.SquareRow).With(container);
        return StanceOf(motion).With(container);
    }

    private Stance StanceOf(Motion motion)
    {
        var (x, y) = motion.At(level.Clock.Now);
        return Stance.At(x, y).Grown((float)motion.SizeAt(level.Clock.Now));
    }

    /// <summary>Special sweets glow, so that the player doesn't overlook them.</summary>
    private void DrawGlow(Painter painter, DropCandyItemContainerModel container)
    {
        var drop = container.DropItemModel!;
        var pulse = (float)Math.Sin((level.Clock.Now + drop.Guid % 5 * 0.3) * 2 * Math.PI / GlowPulseSeconds);
        var place = StanceOf(container).With(drop);
        var glow = place with { Opacity = place.Opacity * (0.75f + 0.25f * pulse), Light = 0 };
        brush.Draw(painter, brush.Pictures["effects/GlowYellow"], glow.Grown(1.6f));
    }

    /// <summary>An item that plays no other clip plays its idle clip, each item at its own time.</summary>
    private Stance Idling(BoardItem item, Stance stance)
    {
        if (item.Playing is { IsRunning: true }) return stance;
        var idle = level.Clips.Get(item.Name, State.Idle);
        return idle.Length == 0 ? stance : stance.With(idle.PoseOf("", level.Clock.Now + item.Guid % 7 * idle.Length / 7));
    }

    /// <summary>After a win, every special sweet is waiting for its turn to explode.</summary>
    private bool IsAboutToExplode(DropCandyItemModel drop) => level.State == BoardStateEnum.Complete && drop.Kind.IsPowerBoost;

    /// <summary>The sweet swells and trembles.</summary>
    private Stance Straining(DropCandyItemModel drop, Stance stance)
    {
        var time = level.Clock.Now + drop.Guid * 0.37;
        var swelling = (float)Math.Abs(Math.Sin(time * 7));
        var trembling = (float)Math.Sin(time * 38);
        return (stance with { Light = 0.18f * swelling * swelling }).Grown(1 + 0.16f * swelling).Turned(7 * trembling);
    }

    private static Stance LadybugOn(Stance sweet) =>
        (sweet with { X = sweet.X + 0.2 * sweet.ScaleX, Y = sweet.Y - 0.2 * sweet.ScaleY, Turn = sweet.Turn - 20 }).Grown(0.5f);

    /// <summary>Draws only the part above the portal's mouth, which is the lower edge of the portal's square.</summary>
    private void DrawSinking(Painter painter, Effect effect)
    {
        var corner = brush.Plan.PointOf(effect.Place.X - 1.5, effect.Place.Y + 1.5);
        painter.BeginClip(corner.X, corner.Y, 3 * brush.Plan.Square, 2 * brush.Plan.Square);
        brush.Draw(painter, effect, StanceOf(effect.Motion!));
        painter.EndClip();
    }

    private float PressScale()
    {
        var progress = Math.Min(1, (level.Clock.Now - level.Controls.SelectedAt) / PressSeconds);
        return 1 + (PressedScale - 1) * (float)progress;
    }

    /// <summary>
    /// Returns the square from which a piece is entering the board, or null. Only the part that has left that square is visible.
    /// </summary>
    private (double X, double Y)? EntranceOf(DropCandyItemContainerModel container)
    {
        if (container.Motion is not FallMotion motion || motion.EndsAt <= level.Clock.Now) return null;
        var from = new MyBoardItemSquarePosition((int)motion.From.X, (int)motion.From.Y);
        var isEntrance = !level.Board[from].IsBase || level.Portals.IsMatch3PortalOutPoint(from + Down)
            || level.Board[from + Down].IsSpawnZone;
        return isEntrance ? motion.From : null;
    }

    private void BeginClipBelow(Painter painter, double column, double row)
    {
        var corner = brush.Plan.PointOf(column - 1.5, row - 0.5);
        painter.BeginClip(corner.X, corner.Y, 3 * brush.Plan.Square, brush.Plan.Size.Y);
    }
}
