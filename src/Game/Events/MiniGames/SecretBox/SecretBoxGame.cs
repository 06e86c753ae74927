using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A game that is paid for and not over, as it is stored.</summary>
public sealed record SecretBoxGame
{
    /// <summary>In ticks. A free game has its day's, so it is the same one on two devices.</summary>
    public long StartDate { get; init; }

    /// <summary>How many steps are won.</summary>
    public int currentStep { get; init; }

    /// <summary>What the cloches of the step in play hide; nothing before the first step and after the last.</summary>
    public IReadOnlyList<RewardDataType> randomizedWithFixData { get; init; } = [];

    public RewardList Board { get; init; } = [];

    /// <summary>The cloche whose coal was found last in this step. It is off the table.</summary>
    public int? IndexOfCoalGift { get; init; }

    /// <summary>That coal has yet to be answered: continue, or give up.</summary>
    public bool IsStopped { get; init; }

    /// <summary>Paid continues.</summary>
    public int totalTimeRetryUsed { get; init; }

    public bool isWatchAdUsed { get; init; }
}
