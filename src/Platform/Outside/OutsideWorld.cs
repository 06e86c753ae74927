namespace Dornapel.Platform.Outside;

/// <summary>Everything outside the game's window. By default nothing reaches the real desktop or the web.</summary>
public sealed record OutsideWorld
{
    public IBrowser Browser { get; init; } = new FakeOutside();

    public INotices Notices { get; init; } = new FakeOutside();

    public IDownloads Downloads { get; init; } = new FakeOutside();

    public IReadOnlyList<Locale> Locales { get; init; } = [];
}
