namespace Dornapel.Game.App;

/// <summary>What can fill the whole surface behind the panels.</summary>
public enum SceneKind
{
    Loading,
    Home,
    Play,
    Editor,
    PinMiniGame,

    /// <summary>Nothing at all, for testers who want to see what the game holds on to.</summary>
    Empty,
}
