namespace Dornapel.Game.App;

/// <summary>A part that the game can run without. Its rules, figures and screens are in one folder, and this class plugs them in.</summary>
public interface IFeature
{
    /// <summary>Called once, when the game starts. Creates the rules and fills the sockets. Screens are created when they open.</summary>
    void PlugInto(GameApp app);
}
