namespace Dornapel.Game.Social.Teams;

/// <summary>What a player does in every chat.</summary>
public enum ChatDeed
{
    Write,
    Ask,
    Help,
}
