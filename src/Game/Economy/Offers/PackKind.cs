namespace Dornapel.Game.Economy;

/// <summary>How grand an offered pack looks.</summary>
public enum PackKind
{
    Starter,
    Premium,
    Exclusive,
}
