namespace Dornapel.Game.Social.Teams;

/// <summary>What fills a tab of the team's page, and wants to know when it is seen.</summary>
public interface ITabContent
{
    /// <summary>Its tab has been opened.</summary>
    void ShowContent()
    {
    }

    /// <summary>The home has been turned to another page.</summary>
    void CloseContent()
    {
    }
}
