using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A game that has begun and isn't over, as it is stored.</summary>
public sealed record SecretBoxGame
{
    /// <summary>The start of the game, in ticks. A free game has the start of its day, so it is the same game on two devices.</summary>
    public long StartDate { get; init; }

    /// <summary>The number of steps won.</summary>
    public int currentStep { get; init; }

    /// <summary>The rewards under the cloches of the current step. Empty before the first step and after the last.</summary>
    public IReadOnlyList<RewardDataType> randomizedWithFixData { get; init; } = [];

    /// <summary>The rewards won so far, which are not paid yet.</summary>
    public RewardList Board { get; init; } = [];

    /// <summary>The index of the cloche whose coal was found last in this step. The player can't pick it again.</summary>
    public int? IndexOfCoalGift { get; init; }

    /// <summary>Whether coal has stopped the game, and the player has yet to continue or to give up.</summary>
    public bool IsStopped { get; init; }

    /// <summary>The number of paid continues.</summary>
    public int totalTimeRetryUsed { get; init; }

    /// <summary>Whether the player has continued after an advertisement, which works once in a game.</summary>
    public bool isWatchAdUsed { get; init; }
}
