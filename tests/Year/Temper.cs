namespace Dornapel.Tests.Year;

/// <summary>The way in which a simulated player plays.</summary>
internal enum Temper
{
    /// <summary>Plays every day, mostly wins, decorates, and takes everything on offer.</summary>
    Keen,

    /// <summary>Plays a level or two now and then, and stays away for weeks.</summary>
    Casual,

    /// <summary>Presses everything.</summary>
    Curious,
}
