namespace Dornapel.Game.Home;

/// <summary>The modes of the home: the baker's rooms and the dog's. The numbers are stored.</summary>
public enum CharType
{
    None = 0,
    Character = 1,
    Pet = 2,
}
