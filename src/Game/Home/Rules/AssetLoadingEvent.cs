namespace Dornapel.Game.Home;

/// <summary>How far the loading of a room is.</summary>
/// <param name="AssetPath">"Character_2", perhaps behind folders.</param>
public sealed partial record AssetLoadingEvent(
    string AssetPath, AssetLoadingEvent.LoadingState State, float Progress, bool IsVisiting, string Message = "")
{
    public enum LoadingState { Started, InProgress, Completed, Failed }

    public float Progress { get; init => field = Math.Clamp(value, 0, 1); } = Math.Clamp(Progress, 0, 1);
}
