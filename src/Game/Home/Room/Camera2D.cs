using System.Numerics;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>
/// Shows a part of its child node, the room. Positions of the camera are in world units from the middle of the room, with y upward.
/// Positions inside the room are in surface units at the usual zoom.
/// </summary>
public sealed class Camera2D(SkippableMotions motions) : Node
{
    /// <summary>The usual zoom. A zoom is half the height of the view, in world units.</summary>
    public const float ZoomSoftLimit = 11;

    /// <summary>The number of surface units in a world unit at the usual zoom.</summary>
    public const float WorldUnit = Stage.Height / 2 / ZoomSoftLimit;

    public const float RoomUnitsPerWorldUnit = 100;

    /// <summary>The distance from the wall at which the view comes to rest. The player can drag it up to the wall.</summary>
    private const float RestMargin = 0.3f;
    private const float PanLimitTweenSpeed = 4;

    /// <summary>A glide loses a tenth of its speed in every sixtieth of a second.</summary>
    private const double Friction = 6.32;
    private const double MaxGlideSeconds = 0.9;

    /// <summary>The speed of a drag, in surface units a second, from which the room glides on.</summary>
    private const float MinGlideSpeed = 60;

    public Vector2 CameraPosition { get; private set; }
    public float Zoom { get; private set; } = ZoomSoftLimit;
    public Vector2 DefaultPosition { get; private set; }
    public bool IsMoving => motion is { IsRunning: true };

    /// <summary>Whether the player can move the camera. They can't interrupt a scripted move that has a callback.</summary>
    public bool IsMoveCamera => !IsMoving || !isAwaited;

    public event Action? Moved;

    private Motion? motion;
    private bool isAwaited;
    private float wheelGoal;
    private Motion? wheeling;

    private float MaxRestX => Math.Max(0, MaxPosition(Zoom).X - RestMargin);

    /// <summary>Takes on the size of a room, and moves to its position at rest.</summary>
    public void UpdateDefaultCameraPosition(AreaLayout layout)
    {
        Halt();
        Size = new Vector2(layout.Width, layout.Height) / RoomUnitsPerWorldUnit * WorldUnit;
        Anchor = new(0.5f);
        DefaultPosition = new((layout.DefaultCameraPositionX - layout.Width / 2) / RoomUnitsPerWorldUnit, 0);
        Show(DefaultPosition, ZoomSoftLimit);
    }

    public void Halt()
    {
        motion?.Stop();
        isAwaited = false;
    }

    /// <summary>Moves the room along with a drag, by this many surface units.</summary>
    public void PanCamera(float units) => Show(CameraPosition - new Vector2(units / WorldUnit / Scale, 0), Zoom);

    /// <summary>Lets the room glide on after a drag. The speed is in surface units a second.</summary>
    public void Flick(float speedX)
    {
        Halt();
        if (Math.Abs(speedX) < MinGlideSpeed)
        {
            StartPanLimitTween();
            return;
        }

        var from = CameraPosition;
        // Without the walls and the time limit, the room would glide this far. The camera moves against the drag.
        var distance = -speedX / WorldUnit / Scale / Friction;
        var bound = MaxPosition(Zoom).X;
        // The glide ends at the wall or at the time limit, whichever comes first.
        var shareToWall = (Math.Clamp(from.X + distance, -bound, bound) - from.X) / distance;
        var shareInMaxTime = 1 - Math.Exp(-Friction * MaxGlideSeconds);
        var seconds = -Math.Log(1 - Math.Min(shareToWall, shareInMaxTime)) / Friction;
        motion = Begin().Change(seconds, Glide, AutoEase.Linear);
        motion.Then(StartPanLimitTween);

        void Glide(double t)
        {
            var covered = distance * (1 - Math.Exp(-Friction * seconds * t));
            Show(from + new Vector2((float)covered, 0), Zoom);
        }
    }

    /// <summary>Moves the view by one step of the wheel. Several quick steps add up.</summary>
    public void Nudge(float worldUnits)
    {
        var from = wheeling is { IsRunning: true } ? wheelGoal : CameraPosition.X;
        wheelGoal = Math.Clamp(from + worldUnits, -MaxRestX, MaxRestX);
        wheeling = Move(Begin(), CameraPosition with { X = wheelGoal }, Zoom, 0.25, AutoEase.CubeOut, then: null);
    }

    /// <summary>Centres the view on a place in the room, as far as the walls allow. Takes up to a second, less for a short way.</summary>
    public void ScrollToWorldPosition(float x, Action? then = null)
    {
        const float wallMargin = 0.5f;
        var bound = Math.Max(0, MaxPosition(ZoomSoftLimit).X - wallMargin);
        var to = new Vector2(Math.Clamp(x, -bound, bound), 0);
        var distance = Vector2.Distance(to, CameraPosition) + Math.Abs(Zoom - ZoomSoftLimit);
        var seconds = distance < 0.05f ? 0 : Math.Min(1, 0.3 + distance / 14);
        MoveTo(to, ZoomSoftLimit, seconds, then);
    }

    /// <summary>Moves the view to a place in world units, and zooms.</summary>
    public void ScrollToLocalPosition(Point2 place, float zoom, Action? then = null) => MoveTo(new(place.X, place.Y), zoom, 0.5, then);

    public void ZoomCamera(float zoom, Action? then = null) => MoveTo(CameraPosition, zoom, zoom == Zoom ? 0 : 0.5, then);

    public void SetDefaultCameraPosition(double seconds, Action? then = null) => MoveTo(DefaultPosition, ZoomSoftLimit, seconds, then);

    public void MoveTo(Vector2 place, float zoom, double seconds, Action? then = null) =>
        Move(motions.Begin(this), LimitCameraPosition(place, zoom), zoom, seconds, AutoEase.SineInOut, then);

    private Motion Move(Motion move, Vector2 to, float zoom, double seconds, Easer ease, Action? then)
    {
        Halt();
        var from = CameraPosition;
        var fromZoom = Zoom;
        motion = move;
        isAwaited = then is not null;
        move.Change(seconds, t => Show(Vector2.Lerp(from, to, (float)t), float.Lerp(fromZoom, zoom, (float)t)), ease);
        return then is null ? move : move.Then(then);
    }

    private void StartPanLimitTween()
    {
        var x = Math.Clamp(CameraPosition.X, -MaxRestX, MaxRestX);
        if (x == CameraPosition.X) return;
        var seconds = 0.2 + Math.Abs(x - CameraPosition.X) / PanLimitTweenSpeed;
        Move(Begin(), CameraPosition with { X = x }, Zoom, seconds, AutoEase.QuadOut, then: null);
    }

    private void Show(Vector2 place, float zoom)
    {
        CameraPosition = LimitCameraPosition(place, zoom);
        Zoom = zoom;
        Scale = ZoomSoftLimit / zoom;
        Place = new Vector2(-CameraPosition.X, CameraPosition.Y) * WorldUnit * Scale;
        Moved?.Invoke();
    }

    private Vector2 LimitCameraPosition(Vector2 place, float zoom) => Vector2.Clamp(place, -MaxPosition(zoom), MaxPosition(zoom));

    private Vector2 MaxPosition(float zoom) =>
        Vector2.Max(default, Size / 2 / WorldUnit - new Vector2(zoom * Stage.Width / Stage.Height, zoom));
}
