namespace Dornapel.Game.Home;

/// <summary>The downloads of rooms, as far as the page of episodes needs them.</summary>
public interface IEpisodeDownloads
{
    /// <summary>The room that is being downloaded, or null.</summary>
    AreaId? Running { get; }

    /// <summary>The progress of that download, from 0 to 100.</summary>
    int GetDownloaderPercentage { get; }

    /// <summary>The room that the download panel would fetch, or null.</summary>
    AreaId? Wanted { get; }

    /// <summary>The number of rooms, the baker's and the dog's, that are neither on this device nor being downloaded.</summary>
    int GetTotalPendingDownloadsAreaCount();

    bool IsAreaUpdateAvalible(AreaId area);

    void OpenBackGroundDownloadPopUp();

    /// <summary>Downloads the room, or tells the player why that isn't possible.</summary>
    void CheckAndStartSpecificAreaDownloadArea(AreaId area);
}
