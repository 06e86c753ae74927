namespace Dornapel.Game.Economy;

/// <summary>Whether the endless treasure runs. It is stored by its name.</summary>
public enum ActiveStatus
{
    Yes = 0,
    No = 1,
}
