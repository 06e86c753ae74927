using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Foundation;

/// <summary>Brings the online services up, once in a run. Whoever needs them waits for <see cref="Init"/>.</summary>
/// <param name="start">Makes the services ready; services on this machine are ready at once.</param>
public sealed class CloudInit(Func<Task> start, InternetConnection connection, Vexo_GameDelegates events, Clock clock, Log log)
{
    public bool IsInitDone { get; private set; }

    /// <summary>An attempt has ended, well or badly, and no other is under way.</summary>
    public bool IsInitCompleted { get; private set; }

    private SharedWork Attempt => field ??= new(Try, log);

    private readonly Signal ready = new(log, nameof(AddInitAction));
    private readonly HashSet<Action> added = [];

    /// <summary>Done when the services are up, or this attempt has failed. Never an error: look at <see cref="IsInitDone"/>.</summary>
    public Task Init()
    {
        if (Attempt.IsUnderWay) return Attempt.Join();
        if (connection.IsInternetOff) events.RaiseOnCloudInitializedFailed();
        else if (!IsInitDone) return Attempt.Join();
        return Task.CompletedTask;
    }

    /// <summary>Runs once, when the services are up; at once if they are. An action that is there already is not added again.</summary>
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
        clock.Run(Start(ended));
        return ended.Task;
    }

    private IEnumerable<Wait> Start(TaskCompletionSource<bool> ended)
    {
        var starting = Begin();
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

    // A start that throws at once is a failed task like any other.
    private async Task Begin() => await start();
}
