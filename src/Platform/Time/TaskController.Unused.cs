namespace Dornapel.Platform.Time;

/// <summary>Creates routines that can be paused, and that report their end.</summary>
/// <param name="scene">Returns the life of the present scene.</param>
public sealed class TaskController(Clock clock, Func<Life> scene)
{
    /// <summary>Creates a task that ends with the present scene. <see cref="TaskState.Finished"/> isn't raised then.</summary>
    public TaskState CreateTask(IEnumerable<Wait>? steps) => new(clock, steps, scene());

    /// <summary>Creates a task that outlives the scene.</summary>
    public TaskState CreateZombieTask(IEnumerable<Wait>? steps) => new(clock, steps, life: null);

    public sealed class TaskState(Clock clock, IEnumerable<Wait>? steps, Life? life)
    {
        public bool Running { get; private set; }

        public bool Paused { get; private set; }

        public bool IsStopped { get; private set; }

        /// <summary>Raised at the end. The argument tells whether the task was stopped.</summary>
        public event Action<bool>? Finished;

        private Routine? routine;

        /// <summary>Starts the task. A task runs only once.</summary>
        public void Start()
        {
            if (routine is not null || Running) return;
            Running = true;
            routine = clock.Run(CallWrapper(), life);
        }

        /// <summary>Ends the task after its present wait.</summary>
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
