using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Engine;

/// <summary>Keeps track of everything that is moving on the board. The board is at rest when there are no holds.</summary>
public sealed partial class BoardAnimationTrackMaster(Clock clock, Log log)
{
    /// <summary>The game time in seconds after which a hold counts as stuck.</summary>
    private const double LongHold = 10;

    public IReadOnlyList<Hold> Current => raisedAnimations.Current;

    public bool IsAnyPlaying => raisedAnimations.Any;

    /// <summary>Raised when the last hold is released. If a listener starts something new, the board isn't at rest yet.</summary>
    public event Action? Freed
    {
        add => raisedAnimations.Freed += value;
        remove => raisedAnimations.Freed -= value;
    }

    private readonly Holds raisedAnimations = new(clock);

    /// <summary>The highest number of holds at one time.</summary>
    private int maxCounter;

    /// <summary>Takes a hold. Until its release, the board isn't at rest.</summary>
    public Hold AsignAnimation(string owner)
    {
        maxCounter = Math.Max(maxCounter, raisedAnimations.Count + 1);
        return raisedAnimations.Take(owner);
    }

    /// <summary>The owners of all holds, a line each.</summary>
    public string PrintAnims() => string.Join('\n', Current.Select(hold => hold.Owner));

    /// <summary>Keeps logging the owners of stuck holds.</summary>
    internal IEnumerable<Wait> CheckRegisteredAnimationsDuration()
    {
        while (true)
        {
            yield return Wait.Seconds(LongHold);
            foreach (var hold in Current.Where(hold => clock.Now - hold.Since >= LongHold))
                log.Warn($"AnimationStuck With {hold.Owner}: it has held the board for {clock.Now - hold.Since:0.0} s.");
        }
    }
}
