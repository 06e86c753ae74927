namespace Dornapel.Tests.Year;

internal enum Temper
{
    /// <summary>Comes every day, mostly wins, decorates, and takes all that there is.</summary>
    Keen,

    /// <summary>Comes now and then for a level or two, and stays away for weeks.</summary>
    Casual,

    /// <summary>Presses everything.</summary>
    Curious,
}
