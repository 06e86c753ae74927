namespace Dornapel.Platform.Outside;

/// <summary>
/// A fake of the outside world for tests, drives and small scenes. It records what it is asked to show, and serves the given files.
/// </summary>
public sealed class FakeOutside : IBrowser, INotices, IDownloads
{
    /// <summary>Simulates a desktop without a browser and notifications.</summary>
    public bool Refuses { get; set; }

    public List<string> Pages { get; } = [];

    public List<DesktopNotice> Notices { get; } = [];

    /// <summary>The files of the fake web, by address.</summary>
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
