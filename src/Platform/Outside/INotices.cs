namespace Dornapel.Platform.Outside;

/// <summary>The small messages that the desktop shows outside the game's window.</summary>
public interface INotices
{
    /// <summary>Whether this desktop shows any. Answers on any thread, and never throws.</summary>
    Task<bool> AreShown();

    /// <summary>Takes the place of an earlier one with the same id.</summary>
    void Show(DesktopNotice notice);

    void Withdraw(int id);
}
