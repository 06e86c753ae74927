namespace Dornapel.Game.Foundation;

/// <summary>A time that somebody waits for, counted on the server's clock from the moment at which it is made.</summary>
public sealed record MyActiveTimeEntry(
    Timestamp Clock, string SubscribeKey, string ClientName, string ClientObjectKey, float DurationSeconds, Action? OnComplete,
    bool IsRepeating)
{
    public DateTime BeginDate { get; } = Clock.GetServerDateTime;

    public bool IsDisabled { get; private set; }

    public void Disable() => IsDisabled = true;

    /// <summary>Below 0 once it is over.</summary>
    public double GetSecondsToFinish() => DurationSeconds - (Clock.GetServerDateTime - BeginDate).TotalSeconds;
}
