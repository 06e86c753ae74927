namespace Dornapel.Platform.Outside;

/// <summary>The outside world of tests, drives and small scenes: it keeps what it is asked to show, and serves what it was given.</summary>
public sealed class Pretence : IBrowser, INotices, IDownloads
{
    /// <summary>There is no browser, and the desktop shows no notices.</summary>
    public bool Refuses { get; set; }

    public List<string> Pages { get; } = [];

    public List<DesktopNotice> Notices { get; } = [];

    /// <summary>The web, by addresses.</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    public OutsideWorld World => new() { Browser = this, Notices = this, Downloads = this };

    public bool Open(Uri page)
    {
        if (!Refuses) Pages.Add(page.AbsoluteUri);
        return !Refuses;
    }

    public Task<bool> AreShown() => Task.FromResult(!Refuses);

    public void Show(DesktopNotice notice)
    {
        Withdraw(notice.Id);
        Notices.Add(notice);
    }

    public void Withdraw(int id) => Notices.RemoveAll(notice => notice.Id == id);

    public Task<Download> Get(Uri address, double seconds) =>
        Task.FromResult<Download>(Files.TryGetValue(address.AbsoluteUri, out var bytes) ? new(bytes) : new(null, "There is no such file."));
}
