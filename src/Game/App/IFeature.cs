namespace Dornapel.Game.App;

/// <summary>Something that the game could do without: its rules, figures and screens lie in one folder, and this plugs them in.</summary>
public interface IFeature
{
    /// <summary>Called once, when the game starts. Makes the rules and fills the sockets; screens are made when they open.</summary>
    void PlugInto(GameApp app);
}
