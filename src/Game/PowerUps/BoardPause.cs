using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PowerUps;

/// <summary>
/// Stops gravity, spawners and the player's input while a rainbow is at work. If several overlap, the board continues after the last one.
/// </summary>
internal sealed class BoardPause(Level level, string owner) : IDisposable
{
    private readonly Hold running = level.Running.AsignAnimation(owner);
    private readonly Hold input = level.LockUserInterActionActions(owner);
    private readonly Hold gravity = level.Gravity.DeActiveGravity(owner);
    private readonly Hold spawners = level.Spawner.TurnOffAllSpawners(owner);

    public void Dispose()
    {
        input.Release();
        if (!level.Life.HasEnded)
        {
            level.Gravity.ActivateGravity(gravity);
            level.Spawner.TurnOnAllSpawners(spawners);
        }
        running.Release();
    }
}
