namespace Dornapel.Game.Social.Teams;

/// <summary>An action that every chat supports.</summary>
public enum ChatAction
{
    Write,
    AskForLives,
    GiveLife,
}
