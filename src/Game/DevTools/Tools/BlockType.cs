namespace Dornapel.Game.DevTools;

/// <summary>The meaning of a tile in a level design that was drawn as a tile map.</summary>
public enum BlockType
{
    Ghost = -2, Blocking, Empty, SolidColor1, SolidColor2, SolidColor3, SolidColor4, SolidColor5, SolidColor6,
    Ice = 21, IceGenerator, TntBlock, Group1, Group2, Group3, Group4, Group5, Group6, Group7, Group8, Group9, Group10, Group11,
    NotDefined = 191,
}
