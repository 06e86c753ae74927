namespace Dornapel.Platform.Outside;

/// <param name="Icon">The path of the icon.</param>
/// <param name="IsQuiet">Whether the desktop may add the notification to its list without showing it.</param>
public sealed record DesktopNotice(int Id, string Title, string Text, string Icon, bool IsQuiet);
