namespace Dornapel.Platform.Outside;

/// <param name="Icon">The file of its picture.</param>
/// <param name="IsQuiet">The desktop may keep it in its list without showing it.</param>
public sealed record DesktopNotice(int Id, string Title, string Text, string Icon, bool IsQuiet);
