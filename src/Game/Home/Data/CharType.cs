namespace Dornapel.Game.Home;

/// <summary>Whose rooms the home shows: the baker's or the dog's. The numbers are stored.</summary>
public enum CharType
{
    None = 0,
    Character = 1,
    Pet = 2,
}
