/*
 * Turns clips into steps of a motion. Both public methods look up a clip, and Play samples its
 * poses over a stretch of time and writes them to the look. An arrival is played in two stretches,
 * so that the landing callback runs between them. The optional animator can rename the clip states
 * and set the duration.
 */
using System.Numerics;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>
/// Plays the clips "Room" + name + "/Remove" and "/Place". Without the first, the old thing fades out. Without the second, the new thing
/// drops into place.
/// </summary>
public sealed class ClipTaskAnimation(ClipLibrary clips, string name, SpotAnimator? animator = null) : ITaskAnimation
{
    private Clip? RemoveAnimationClip => Find(animator?.RemoveAnimationTrigger ?? "Remove");

    private Clip? PlaceAnimationClip => Find(animator?.PlaceAnimationTrigger ?? "Place");

    public void PlayRemoveAnimation(NodeMotion motion, SpotLook oldLook)
    {
        if (RemoveAnimationClip is { } clip)
        {
            Play(motion, oldLook, clip, 0, GetAnimationDuration(clip));
            return;
        }
        var fade = clips.Get("RoomFade", "Remove");
        Play(motion, oldLook, fade, 0, fade.Length);
    }

    public void PlayPlaceAnimation(NodeMotion motion, SpotLook newLook, Action landed)
    {
        if (PlaceAnimationClip is not { } clip)
        {
            new SimpleTaskAnimation().PlayPlaceAnimation(motion, newLook, landed);
            return;
        }
        // The limit keeps the second stretch from getting a negative length. With a mark at 0.6
        // and a duration of 0.5, the landing comes at 0.5 and the second stretch lasts 0.
        var landing = Math.Min(clip.TimeOf("landed"), GetAnimationDuration(clip));
        newLook.Opacity = 0;
        Play(motion, newLook, clip, 0, landing).Then(landed);
        Play(motion, newLook, clip, landing, GetAnimationDuration(clip));
    }

    private Clip? Find(string state) => clips.Has($"Room{name}", state) ? clips.Get($"Room{name}", state) : null;

    private double GetAnimationDuration(Clip clip)
    {
        if (animator is null) return clip.Length;
        if (!animator.UseClipDuration) return animator.AnimationDuration;
        // Both clips count, so removal and arrival last equally long: an AnimationDuration of 0.5
        // with clips of 0.4 and 0.7 gives 0.7 for each.
        var longerLength = Math.Max(RemoveAnimationClip?.Length ?? 0, PlaceAnimationClip?.Length ?? 0);
        return Math.Max(animator.AnimationDuration, longerLength);
    }

    private static NodeMotion Play(NodeMotion motion, SpotLook look, Clip clip, double from, double to) => motion.Change(to - from, t =>
    {
        var pose = clip.PoseOf(Clip.Whole, double.Lerp(from, to, t));
        // Poses are offsets from the place at rest, in world units with Y upwards, while Y on the
        // surface grows downwards.
        look.Place = look.RestPlace + new Vector2((float)pose.X, (float)-pose.Y) * Camera2D.WorldUnit;
        look.Stretch = new((float)pose.ScaleX, (float)pose.ScaleY);
        look.Turn = (float)pose.Turn;
        look.Opacity = (float)pose.Opacity;
    }, AutoEase.Linear);
}
