namespace Dornapel.Game.App;

/// <summary>All places where a feature can show itself or listen.</summary>
public sealed class Sockets
{
    public Socket<SideButtonEntry> SideButtons { get; } = new();

    public Socket<HomePageEntry> Pages { get; } = new();

    /// <summary>Played one after the other when the player comes home. Their orders are in <see cref="HomeStepOrder"/>.</summary>
    public Socket<BaseLevelSceneStartAnimation> HomeSteps { get; } = new();

    public Socket<ILevelListener> LevelListeners { get; } = new();

    /// <summary>Under the level's panel stands the first that has something to show.</summary>
    public Socket<Insert> LevelStrips { get; } = new();

    public Socket<Insert> ShopRows { get; } = new();

    public Socket<Insert> InboxCards { get; } = new();

    public Socket<TesterAction> TesterActions { get; } = new();
}
