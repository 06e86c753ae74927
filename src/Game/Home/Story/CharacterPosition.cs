/*
 * Numbers run from left to right, because DialogueUI computes a portrait's x from them.
 */
namespace Dornapel.Game.Home;

public enum CharacterPosition
{
    Left = 0,
    Center = 1,
    Right = 2,
}
