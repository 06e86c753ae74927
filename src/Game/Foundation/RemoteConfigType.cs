namespace Dornapel.Game.Foundation;

/// <summary>The set of switches that a game reads: those for players, or those for tests.</summary>
public enum RemoteConfigType
{
    Live = 0,
    Test = 1,
    Ios_Live = 2,
    Ios_Test = 3,
}
