using Dornapel.Game.Foundation;

namespace Dornapel.Game.Home;

/// <summary>How far the loading of a room is.</summary>
/// <param name="AssetPath">"Character_2", perhaps behind folders.</param>
public sealed record AssetLoadingEvent(
    string AssetPath, AssetLoadingEvent.LoadingState State, float Progress, bool IsVisiting, string Message = "")
{
    public enum LoadingState { Started, InProgress, Completed, Failed }

    public float Progress { get; init => field = Math.Clamp(value, 0, 1); } = Math.Clamp(Progress, 0, 1);

    public int AreaNumber => ExtractAreaIdFromPath(AssetPath);

    /// <summary>The number in the last name of a path, or -1. A folder that is called by a number doesn't count.</summary>
    public static int ExtractAreaIdFromPath(string path) =>
        path.Split('/', '\\')[^1].Split('_').Select(piece => piece.ParseOrDefault(-1)).FirstOrDefault(number => number >= 0, -1);
}
