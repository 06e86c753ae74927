namespace Dornapel.Game.App;

/// <summary>What can fill the whole surface behind the panels.</summary>
public enum SceneKind
{
    Loading,
    Home,
    Play,
    Editor,
    PinMiniGame,
}
