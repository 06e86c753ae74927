namespace Dornapel.Game.Home;

/// <summary>The progress of loading a room.</summary>
/// <param name="AssetPath">The room, such as "Character_2", possibly with folders before it.</param>
public sealed partial record AssetLoadingEvent(
    string AssetPath, AssetLoadingEvent.LoadingState State, float Progress, bool IsVisiting, string Message = "")
{
    public enum LoadingState { Started, InProgress, Completed, Failed }

    public float Progress { get; init => field = Math.Clamp(value, 0, 1); } = Math.Clamp(Progress, 0, 1);
}
