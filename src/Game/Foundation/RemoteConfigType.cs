namespace Dornapel.Game.Foundation;

/// <summary>Which switches a game reads: those of the players, or those that are being tried out.</summary>
public enum RemoteConfigType
{
    Live = 0,
    Test = 1,
    Ios_Live = 2,
    Ios_Test = 3,
}
