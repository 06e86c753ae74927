namespace Dornapel.Game.Economy;

/// <summary>The look of an offered pack, from plain to grand.</summary>
public enum PackKind
{
    Starter,
    Premium,
    Exclusive,
}
