using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A slow fade with a callback at the end.</summary>
public static class Vexo_ImageFadeInAnimation
{
    private const double FadeInTime = 0.8;

    /// <param name="fadeTime">The seconds, or below 0 for the usual time.</param>
    public static NodeMotion OnPlayImageFadeAnimation(
        this Node targetImage, float startAlpha, float endAlpha, double fadeTime = -1, Action? callback = null)
    {
        targetImage.Opacity = startAlpha;
        return targetImage.FadeTo(endAlpha, fadeTime < 0 ? FadeInTime : fadeTime).Then(() => callback?.Invoke());
    }
}
