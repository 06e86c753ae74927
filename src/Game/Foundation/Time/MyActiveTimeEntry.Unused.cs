namespace Dornapel.Game.Foundation;

/// <summary>A timer on the server's clock. It starts when it is created.</summary>
public sealed record MyActiveTimeEntry(
    Timestamp Clock, string SubscribeKey, string ClientName, string ClientObjectKey, float DurationSeconds, Action? OnComplete,
    bool IsRepeating)
{
    public DateTime BeginDate { get; } = Clock.GetServerDateTime;

    public bool IsDisabled { get; private set; }

    public void Disable() => IsDisabled = true;

    /// <summary>Negative once the time is over.</summary>
    public double GetSecondsToFinish() => DurationSeconds - (Clock.GetServerDateTime - BeginDate).TotalSeconds;
}
