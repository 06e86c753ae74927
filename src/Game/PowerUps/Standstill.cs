using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.PowerUps;

/// <summary>
/// While a rainbow is at work nothing falls, nothing comes in and the player waits. Several may overlap: the board goes on when
/// the last one is over.
/// </summary>
internal sealed class Standstill(Level level, string owner) : IDisposable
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
