namespace Dornapel.Game.Social.Friends;

/// <summary>Stored by name.</summary>
public enum Gender
{
    None,
    Male,
    Female,
}
