using System.Numerics;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>Plays a designer's clips, "Room" + its name + "/Remove" and "/Place". A missing one is a fade, or the usual drop.</summary>
public sealed class ClipTaskAnimation(ClipLibrary clips, string name, SpotAnimator? animator = null) : ITaskAnimation
{
    private Clip? RemoveAnimationClip => Find(animator?.RemoveAnimationTrigger ?? "Remove");

    private Clip? PlaceAnimationClip => Find(animator?.PlaceAnimationTrigger ?? "Place");

    public void PlayRemoveAnimation(NodeMotion motion, SpotLook old)
    {
        var clip = RemoveAnimationClip ?? clips.Get("RoomFade", "Remove");
        Play(motion, old, clip, 0, RemoveAnimationClip is null ? clip.Length : GetAnimationDuration(clip));
    }

    public void PlayPlaceAnimation(NodeMotion motion, SpotLook fresh, Action landed)
    {
        if (PlaceAnimationClip is not { } clip)
        {
            new SimpleTaskAnimation().PlayPlaceAnimation(motion, fresh, landed);
            return;
        }
        var landing = Math.Min(clip.TimeOf("landed"), GetAnimationDuration(clip));
        fresh.Opacity = 0;
        Play(motion, fresh, clip, 0, landing).Then(landed);
        Play(motion, fresh, clip, landing, GetAnimationDuration(clip));
    }

    private Clip? Find(string state) => clips.Has($"Room{name}", state) ? clips.Get($"Room{name}", state) : null;

    private double GetAnimationDuration(Clip clip) => animator is null ? clip.Length
        : !animator.UseClipDuration ? animator.AnimationDuration
        : Math.Max(animator.AnimationDuration, Math.Max(RemoveAnimationClip?.Length ?? 0, PlaceAnimationClip?.Length ?? 0));

    private static NodeMotion Play(NodeMotion motion, SpotLook look, Clip clip, double from, double to) => motion.Change(to - from, t =>
    {
        var pose = clip.PoseOf(Clip.Whole, double.Lerp(from, to, t));
        look.Place = look.Home + new Vector2((float)pose.X, (float)-pose.Y) * Camera2D.WorldUnit;
        look.Stretch = new((float)pose.ScaleX, (float)pose.ScaleY);
        look.Turn = (float)pose.Turn;
        look.Opacity = (float)pose.Opacity;
    }, AutoEase.Linear);
}
