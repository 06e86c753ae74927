using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Foundation;

/// <summary>Starts the online services, once in a run of the game. Code that needs them waits for <see cref="Init"/>.</summary>
/// <param name="start">Starts the services. Local ones are ready at once.</param>
public sealed class CloudInit(Func<Task> start, InternetConnection connection, Vexo_GameDelegates events, Clock clock, Log log)
{
    /// <summary>Whether the services are ready.</summary>
    public bool IsInitDone { get; private set; }

    /// <summary>Whether an attempt has ended, successfully or not, and no other is under way.</summary>
    public bool IsInitCompleted { get; private set; }

    /// <summary>Joining it starts an attempt, unless one is under way.</summary>
    private SharedWork Attempt => field ??= new(Try, log);

    private readonly Signal ready = new(log, nameof(AddInitAction));
    private readonly HashSet<Action> added = [];

    /// <summary>
    /// Completes when the services are ready or this attempt has failed. It never throws: check <see cref="IsInitDone"/>.
    /// </summary>
    public Task Init()
    {
        if (Attempt.IsUnderWay) return Attempt.Join();
        if (connection.IsInternetOff)
        {
            events.RaiseOnCloudInitializedFailed();
            return Task.CompletedTask;
        }
        return IsInitDone ? Task.CompletedTask : Attempt.Join();
    }

    /// <summary>Runs an action once, as soon as the services are ready. An action that was added before is not added again.</summary>
    public void AddInitAction(Action run, Life? life = null)
    {
        if (!added.Add(run)) return;
        life?.AtEnd(() => added.Remove(run));
        if (IsInitDone) run();
        else ready.Listen(run, life);
    }

    private Task<bool> Try()
    {
        var ended = new TaskCompletionSource<bool>();
        IsInitCompleted = false;
        clock.Run(RunAttempt(ended));
        return ended.Task;
    }

    private IEnumerable<Wait> RunAttempt(TaskCompletionSource<bool> ended)
    {
        var starting = StartServices();
        yield return Wait.Until(() => starting.IsCompleted);
        IsInitDone = starting.IsCompletedSuccessfully;
        IsInitCompleted = true;
        if (IsInitDone)
        {
            events.RaiseOnCloudInitialized();
            ready.Raise();
        }
        else
        {
            log.Error("The online services can't be started", starting.Exception);
            events.RaiseOnCloudInitializedFailed();
        }
        ended.SetResult(IsInitDone);
    }

    // Async, so that a start that throws at once becomes a failed task like any other.
    private async Task StartServices() => await start();
}
