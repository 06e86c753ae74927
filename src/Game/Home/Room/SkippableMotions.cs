using Dornapel.Game.Foundation;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>The animations that the player only watches. One press skips all of them, and everything that they start.</summary>
public sealed class SkippableMotions
{
    public bool IsSkipping { get; private set; }

    private readonly List<Motion> playing = [];

    public NodeMotion Begin(Node node)
    {
        playing.RemoveAll(motion => !motion.IsRunning);
        var motion = node.Begin();
        playing.Add(motion);
        return motion;
    }

    public void Skip()
    {
        if (IsSkipping) return;
        IsSkipping = true;
        while (playing.Count > 0) playing.PopAt(0).Finish();
        IsSkipping = false;
    }
}
