namespace Dornapel.Game.Economy;

/// <summary>Whether the endless treasure runs. Stored by name.</summary>
public enum ActiveStatus
{
    Yes = 0,
    No = 1,
}
