/*
 * Passes wheel turns and horizontal drags on to the camera. PressBegins halts the camera and
 * starts the trail, PressMoves pans by the distance from the last entry, and LetGo ends the press
 * with a flick. While Camera.IsMoveCamera is false, the input has no effect on the camera.
 */
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>Moves the camera of a room by the wheel or by a drag. The drag may begin on any control inside.</summary>
public class RoomScroller : Control
{
    private const double SpeedSampleSeconds = 0.1;
    private const float WorldUnitsPerNotch = 1.6f;

    protected Camera2D Camera { get; }

    /// <summary>
    /// Recent positions of the press, oldest first. The last one is the base for the next pan, and
    /// the first one for the speed at release.
    /// </summary>
    private readonly List<(double Time, float X)> trail = [];

    /// <summary>Whether the current press moves the camera.</summary>
    private bool mouseOrTouchStarted;

    public RoomScroller(Camera2D camera)
    {
        Camera = camera;
        Name = "Room";
        Size = new(Stage.Width, Stage.Height);
        Pivot = TopLeft;
    }

    protected override bool Drags(Touch touch) => touch.HasMovedAlong(vertical: false);

    protected override void PressBegins(Touch touch)
    {
        mouseOrTouchStarted = Camera.IsMoveCamera;
        if (!mouseOrTouchStarted) return;
        Camera.Halt();
        trail.Clear();
        trail.Add((Clock.Now, touch.Place.X));
    }

    protected override void PressMoves(Touch touch)
    {
        if (!mouseOrTouchStarted || !Camera.IsMoveCamera) return;
        Camera.PanCamera(touch.Place.X - trail[^1].X);
        trail.Add((Clock.Now, touch.Place.X));
        trail.RemoveAll(step => step.Time < Clock.Now - SpeedSampleSeconds);
    }

    protected override void PressEnds(Touch touch)
    {
        if (!mouseOrTouchStarted) return;
        // Adds the final position and drops entries older than 0.1 seconds, so a finger that
        // rested before release gives no speed. Moving 60 within 0.08 seconds gives 750 per
        // second.
        PressMoves(touch);
        var (time, x) = trail[0];
        LetGo(Clock.Now > time ? (float)((touch.Place.X - x) / (Clock.Now - time)) : 0);
    }

    protected override void PressBreaks() => LetGo(panVelocityX: 0);

    protected override bool Take(Wheel wheel)
    {
        if (Camera.IsMoveCamera) Camera.Nudge((wheel.Turn.X + wheel.Turn.Y) * WorldUnitsPerNotch);
        // The wheel counts as taken even while the camera may not move.
        return true;
    }

    private void LetGo(float panVelocityX)
    {
        if (mouseOrTouchStarted && Camera is { IsMoveCamera: true, Life.HasEnded: false }) Camera.Flick(panVelocityX);
        mouseOrTouchStarted = false;
    }
}
