namespace Dornapel.Game.Levels.Data;

/// <summary>Sizes of the pieces hidden in the ice, lying or standing. The numbers are stored in level files.</summary>
public enum ChocoKulfiEnum
{
    None = 0,
    ChocoKulfi2x1H = 1,
    ChocoKulfi2x1V = 2,
    ChocoKulfi3x1H = 3,
    ChocoKulfi3x1V = 4,
    ChocoKulfi5x2H = 5,
    ChocoKulfi5x2V = 6,
}
