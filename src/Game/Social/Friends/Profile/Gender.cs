namespace Dornapel.Game.Social.Friends;

/// <summary>A player's gender, stored by name.</summary>
public enum Gender
{
    None,
    Male,
    Female,
}
