namespace Dornapel.Game.Social.Teams;

/// <summary>The content of a tab on the team's page that is notified when it is shown and closed.</summary>
public interface ITabContent
{
    /// <summary>Called when the tab has been opened.</summary>
    void ShowContent()
    {
    }

    /// <summary>Called when the home has turned to another page.</summary>
    void CloseContent()
    {
    }
}
