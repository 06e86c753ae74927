namespace Dornapel.Platform.Outside;

/// <summary>The notifications that the desktop shows outside the game's window.</summary>
public interface INotices
{
    /// <summary>Whether this desktop shows notifications. Never throws. May complete on any thread.</summary>
    Task<bool> AreShown();

    /// <summary>Shows a notification, in place of an earlier one with the same id.</summary>
    void Show(DesktopNotice notice);

    void Withdraw(int id);
}
