namespace Dornapel.Game.LevelScreens;

/// <summary>What is to be done when a life ends, such as to stop listening.</summary>
internal sealed class Ending(Action end) : IDisposable
{
    public void Dispose() => end();
}
