using System.Numerics;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>Plays a designer's clips, "Room" + its name + "/Remove" and "/Place". A missing one is a fade, or the usual drop.</summary>
public sealed class ClipTaskAnimation(ClipLibrary clips, string name) : ITaskAnimation
{
    public void PlayRemoveAnimation(NodeMotion motion, SpotLook old)
    {
        var clip = clips.Get(clips.Has($"Room{name}", "Remove") ? $"Room{name}" : "RoomFade", "Remove");
        Play(motion, old, clip, 0, clip.Length);
    }

    public void PlayPlaceAnimation(NodeMotion motion, SpotLook fresh, Action landed)
    {
        if (!clips.Has($"Room{name}", "Place"))
        {
            new SimpleTaskAnimation().PlayPlaceAnimation(motion, fresh, landed);
            return;
        }

        var clip = clips.Get($"Room{name}", "Place");
        fresh.Opacity = 0;
        Play(motion, fresh, clip, 0, clip.TimeOf("landed")).Then(landed);
        Play(motion, fresh, clip, clip.TimeOf("landed"), clip.Length);
    }

    private static NodeMotion Play(NodeMotion motion, SpotLook look, Clip clip, double from, double to) => motion.Change(to - from, t =>
    {
        var pose = clip.PoseOf(Clip.Whole, double.Lerp(from, to, t));
        look.Place = look.Home + new Vector2((float)pose.X, (float)-pose.Y) * Camera2D.WorldUnit;
        (look.Stretch, look.Turn, look.Opacity) = (new((float)pose.ScaleX, (float)pose.ScaleY), (float)pose.Turn, (float)pose.Opacity);
    }, AutoEase.Linear);
}
