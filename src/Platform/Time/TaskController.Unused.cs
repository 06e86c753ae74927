namespace Dornapel.Platform.Time;

/// <summary>Makes routines that can be paused, and that say when they have ended.</summary>
/// <param name="scene">The life of what is shown now.</param>
public sealed class TaskController(Clock clock, Func<Life> scene)
{
    /// <summary>It ends, without a word, with the present scene.</summary>
    public TaskState CreateTask(IEnumerable<Wait>? steps) => new(clock, steps, scene());

    /// <summary>It outlives the scene.</summary>
    public TaskState CreateZombieTask(IEnumerable<Wait>? steps) => new(clock, steps, null);

    public sealed class TaskState(Clock clock, IEnumerable<Wait>? steps, Life? life)
    {
        public bool Running { get; private set; }

        public bool Paused { get; private set; }

        public bool IsStopped { get; private set; }

        /// <summary>Says whether it was stopped.</summary>
        public event Action<bool>? Finished;

        private Routine? routine;

        /// <summary>A task runs once.</summary>
        public void Start()
        {
            if (routine is not null || Running) return;
            Running = true;
            routine = clock.Run(CallWrapper(), life);
        }

        /// <summary>It ends when its present wait is over.</summary>
        public void Stop()
        {
            IsStopped = true;
            Running = false;
        }

        public void Pause() => Paused = true;

        public void Unpause() => Paused = false;

        private IEnumerable<Wait> CallWrapper()
        {
            using var step = (steps ?? []).GetEnumerator();
            try
            {
                while (Running)
                {
                    if (Paused) yield return Wait.Frames(1);
                    else if (step.MoveNext()) yield return step.Current;
                    else break;
                }
            }
            finally
            {
                Running = false;
            }
            Finished?.Invoke(IsStopped);
        }
    }
}
