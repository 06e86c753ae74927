namespace Dornapel.Game.PlayerData;

/// <summary>What becomes of a key when the saves of two devices become one.</summary>
public enum JoinWay
{
    /// <summary>It goes with its record, which is taken whole from one side. See <see cref="SaveJoin"/>.</summary>
    Together,

    /// <summary>What the player owns so many of: what both had, and the changes of both.</summary>
    Stock,

    /// <summary>It only grows: what either side has is kept.</summary>
    Grows,

    /// <summary>It belongs to the machine, and each keeps its own.</summary>
    Machine,

    /// <summary>The <see cref="PaidDeeds"/>.</summary>
    Deeds,

    /// <summary>
    /// What is kept of an event's periods that are over: each comes from the side that was paid for it. See <see cref="PeriodKeys"/>.
    /// </summary>
    Periods,

    /// <summary>The end of what is free for some time: what is left, and the minutes that either side has earned.</summary>
    Minutes,
}
