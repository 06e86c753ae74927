using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>A flip-book: one sprite shows several pictures in turn.</summary>
public sealed class FramesScript(Sprite sprite, IReadOnlyList<Picture> frames, double secondsAFrame)
{
    public bool IsLoopingAnimation { get; init; } = true;

    private Motion? playing;

    /// <summary>Begins with the first picture. Without pictures, the sprite keeps its own.</summary>
    public void PlayFrameAnimation()
    {
        StopFrameAnimation();
        if (frames.Count == 0 || secondsAFrame <= 0) return;
        playing = sprite.Begin();
        foreach (var frame in frames) playing.Then(() => sprite.Picture = frame).Wait(secondsAFrame);
        if (IsLoopingAnimation) playing.Loop();
    }

    public void StopFrameAnimation() => playing?.Stop();
}
