namespace Dornapel.Game.Home;

/// <summary>What the page of episodes needs of whoever fetches rooms.</summary>
public interface IEpisodeDownloads
{
    /// <summary>The room that is on its way; null: none.</summary>
    AreaId? Running { get; }

    /// <summary>How much of it is here, from 0 to 100.</summary>
    int GetDownloaderPercentage { get; }

    /// <summary>The room that the popup would fetch; null: none.</summary>
    AreaId? Wanted { get; }

    /// <summary>The rooms of both modes that are neither here nor on their way.</summary>
    int GetTotalPendingDownloadsAreaCount();

    bool IsAreaUpdateAvalible(AreaId area);

    void OpenBackGroundDownloadPopUp();

    /// <summary>Fetches the room, or tells the player why not.</summary>
    void CheckAndStartSpecificAreaDownloadArea(AreaId area);
}
