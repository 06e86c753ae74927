namespace Dornapel.Game.PlayerData;

/// <summary>How a key is joined when the saves of two devices become one.</summary>
public enum JoinWay
{
    /// <summary>All keys of a record are taken from the same side. See <see cref="SaveJoin"/>.</summary>
    Together,

    /// <summary>A number that the player earns and spends. The changes of both sides are added up.</summary>
    Stock,

    /// <summary>A value that only grows. The larger of two numbers is kept, and lists are merged.</summary>
    Grows,

    /// <summary>A setting of the device. Each device keeps its own.</summary>
    PerDevice,

    /// <summary>The stored <see cref="PaidDeeds"/>, which are joined deed by deed.</summary>
    Deeds,

    /// <summary>The ended periods of an event. Each comes from the side that was paid for it. See <see cref="PeriodKeys"/>.</summary>
    Periods,

    /// <summary>The time until which something is unlimited. The minutes that both sides have earned are added to the time left.</summary>
    Minutes,
}
