/*
 * Downloads a JSON list of games, sorts it into sections and fetches icons on demand. Fetch
 * gathers its callers in waiting and sets Sections before it calls them, so they read the outcome
 * there, and null means failure. Both kinds of download go through Get, which logs a failure and
 * passes null on.
 */
using System.Globalization;
using System.Text.Json;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Outside;

namespace Dornapel.Game.App;

/// <summary>The maker's other games and their icons. Downloads are kept until the game ends.</summary>
public sealed partial class MoreAppsList(Ui ui, Uri _jsonDataUrl)
{
    private const double MaxListSeconds = 10;
    private const double MaxIconSeconds = 4;
    private const int MaxApps = 60;

    /// <summary>The sections, ordered by their numbers. Null until the list is downloaded.</summary>
    public IReadOnlyList<(string Heading, IReadOnlyList<AppData> Apps)>? Sections { get; private set; }

    private readonly Dictionary<string, Picture> _appDataSpriteDict = [];
    private Action? waiting;

    /// <param name="then">Called when the list has arrived or failed.</param>
    public void Fetch(Action then)
    {
        // Read before the callback is added, because that makes waiting non-null. A caller who
        // comes during a download only joins the queue.
        var isFetchingData = waiting is not null;
        waiting += then;
        if (isFetchingData) return;
        Get(_jsonDataUrl, MaxListSeconds, file =>
        {
            if (file is not null) Sections = Parse(file);
            var callbacks = waiting;
            // Cleared before the callbacks run, so that one which calls Fetch again starts a new
            // download.
            waiting = null;
            callbacks?.Invoke();
        });
    }

    /// <param name="show">Not called if the icon can't be downloaded.</param>
    public void FetchIcon(AppData app, Action<Picture> show)
    {
        if (_appDataSpriteDict.TryGetValue(app.id, out var known)) show(known);
        else if (WebAddress.Parse(app.app_icon_url) is { } address)
        {
            Get(address, MaxIconSeconds, file =>
            {
                if (file is null || ui.Art.Import(file) is not { } icon) return;
                // Only icons that could be imported are kept, so a failed one is tried again at
                // the next request.
                _appDataSpriteDict[app.id] = icon;
                show(icon);
            });
        }
    }

    private void Get(Uri address, double seconds, Action<byte[]?> then) =>
        ui.Game.Clocks.Mailbox.When(ui.Game.Options.Outside.Downloads.Get(address, seconds), answer =>
        {
            if (answer.Result.Bytes is null) ui.Game.Log.Info($"Error: {address}: {answer.Result.Fault}");
            then(answer.Result.Bytes);
        });

    private List<(string, IReadOnlyList<AppData>)>? Parse(byte[] file)
    {
        try
        {
            using var list = JsonDocument.Parse(new MemoryStream(file));
            // The rows are read lazily, when the list below is built. That must happen before the
            // document is disposed and inside the try. A root that isn't an array throws
            // InvalidOperationException, which is caught below.
            var _appDatas = list.RootElement.EnumerateArray().Where(row => row.ValueKind == JsonValueKind.Object).Select(Read);
            // The limit counts usable rows in the order of the file, before they are grouped.
            // Within a section that order stays, and the first row gives the heading.
            return
            [
                .. _appDatas.Where(app => app.package_name != "" && SectionOf(app) is not null).Take(MaxApps)
                    .GroupBy(SectionOf).OrderBy(section => section.Key)
                    .Select(section => (HeadingOf(section.First()), (IReadOnlyList<AppData>)[.. section])),
            ];
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            ui.Game.Log.Warn($"The list at {_jsonDataUrl} can't be read: {e.Message}");
            return null;
        }
    }

    private static AppData Read(JsonElement row)
    {
        return new(Text("id"), Text("package_name"), Text("app_name"), Text("app_icon_url"), Text("section_id"));

        // A missing property becomes "", and a number such as 7 becomes "7", so an id needs no
        // quotes in the file.
        string Text(string name) => row.TryGetProperty(name, out var value) ? value.ToString() : "";
    }

    private static string HeadingOf(AppData app) => app.section_id.Split('.').ElementAtOrDefault(1) ?? "";

    /// <summary>
    /// "2.For quiet evenings" gives 2. "soon" gives null, and Parse leaves that row out.
    /// </summary>
    private static int? SectionOf(AppData app) =>
        int.TryParse(app.section_id.Split('.')[0], CultureInfo.InvariantCulture, out var number) ? number : null;
}
