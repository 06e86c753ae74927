using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>A flip-book: one sprite shows several pictures in turn.</summary>
public sealed class FramesScript(Sprite targetImage, IReadOnlyList<Picture> frameAnimationSprites, double secondsAFrame)
{
    public bool IsLoopingAnimation { get; init; } = true;

    private Motion? playing;

    /// <summary>Begins with the first picture. Without pictures, the sprite keeps its own.</summary>
    public void PlayFrameAnimation()
    {
        StopFrameAnimation();
        if (frameAnimationSprites.Count == 0 || secondsAFrame <= 0) return;
        playing = targetImage.Begin();
        foreach (var frame in frameAnimationSprites) playing.Then(() => targetImage.Picture = frame).Wait(secondsAFrame);
        if (IsLoopingAnimation) playing.Loop();
    }

    public void StopFrameAnimation() => playing?.Stop();
}
