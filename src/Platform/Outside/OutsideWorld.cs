namespace Dornapel.Platform.Outside;

/// <summary>What lies beyond the game's window. Left as it is, nothing reaches the real desktop or the web.</summary>
public sealed record OutsideWorld
{
    public IBrowser Browser { get; init; } = new Pretence();

    public INotices Notices { get; init; } = new Pretence();

    public IDownloads Downloads { get; init; } = new Pretence();

    public IReadOnlyList<Locale> Locales { get; init; } = [];
}
