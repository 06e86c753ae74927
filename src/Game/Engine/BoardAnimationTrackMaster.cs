using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Engine;

/// <summary>What still moves on the board. It is at rest when nobody holds it.</summary>
public sealed partial class BoardAnimationTrackMaster(Clock clock, Log log)
{
    /// <summary>Game time after which a hold counts as stuck.</summary>
    private const double LongHold = 10;

    public IReadOnlyList<Hold> Current => raisedAnimations.Current;

    public bool IsAnyPlaying => raisedAnimations.Any;

    /// <summary>The board is about to rest. What this sets going keeps it from resting.</summary>
    public event Action? Freed
    {
        add => raisedAnimations.Freed += value;
        remove => raisedAnimations.Freed -= value;
    }

    private readonly Holds raisedAnimations = new(clock);
    private int maxCounter;

    /// <summary>Keeps the board from counting as at rest until the hold is released.</summary>
    public Hold AsignAnimation(string owner)
    {
        maxCounter = Math.Max(maxCounter, raisedAnimations.Count + 1);
        return raisedAnimations.Take(owner);
    }

    /// <summary>All that keeps the board from resting, a line each.</summary>
    public string PrintAnims() => string.Join('\n', Current.Select(hold => hold.Owner));

    /// <summary>Names in the log, again and again, whoever does not let the board rest.</summary>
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
