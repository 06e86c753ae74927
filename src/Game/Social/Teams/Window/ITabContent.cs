namespace Dornapel.Game.Social.Teams;

/// <summary>The content of a tab that is notified when it is shown and closed.</summary>
public interface ITabContent
{
    /// <summary>Called when the tab has been opened.</summary>
    void ShowContent()
    {
    }

    /// <summary>Called when the home has turned to another page, or when the game resumes offline.</summary>
    void CloseContent()
    {
    }
}
