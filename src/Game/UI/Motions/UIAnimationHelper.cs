using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>More steps for a motion.</summary>
public static class UIAnimationHelper
{
    /// <summary>Lays a colour over a picture, from one strength to another.</summary>
    public static NodeMotion AnimateColor(this NodeMotion motion, Sprite image, Colour colour, float from, float to, double seconds) =>
        motion.Change(seconds, t => image.Tint = colour.Fade(float.Lerp(from, to, (float)t)), AutoEase.SineInOut);

    /// <summary>Grows a little beyond <paramref name="scale"/>, and returns to it.</summary>
    public static NodeMotion PunchScale(this NodeMotion motion, float scale, float amount, double seconds) =>
        motion.GrowThrough([(scale * (1 + amount), seconds / 2), (scale, seconds / 2)], AutoEase.SineInOut);
}
