using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>A room in the short list: its picture and name, and whether it is finished, in progress, locked or not downloaded.</summary>
public sealed class AreaTabController : Row
{
    private const int LastRoomWithoutUpdateButton = 3;

    /// <param name="download">Fetches the room, or a newer version of it.</param>
    public AreaTabController(Ui ui, Tab tab, int currentArea, Action<int> download) : base(Gap.Medium)
    {
        Ground = ui.Art[tab.TabAreaNo == currentArea ? "ui/CardReady" : "ui/CardCream"];
        Padding = Gap.Medium;
        MinSize = new(0, 230);
        FillsWidth = true;
        var isLater = tab.TabAreaNo > currentArea;
        var isOnline = !ui.Game.InternetConnection.IsInternetOff;
        var isDone = tab.TabAreaNo < currentArea || (!isLater && tab.Progress >= 1);
        var areaImageComponent = ui.Picture(tab.AreaSprite, 170);
        if (isLater) areaImageComponent.Tint = Colour.Of("#5f5450b0");
        else if (tab.IsJustDownloaded)
        {
            areaImageComponent.Clock = ui.Stage.Clocks.Real;
            areaImageComponent.Begin()
                .AnimateColor(areaImageComponent, new(0, 255, 0), from: 0, to: 0.6f, seconds: 1).Then()
                .AnimateColor(areaImageComponent, new(0, 255, 0), from: 0.6f, to: 0, seconds: 1);
        }

        // Offline, later rooms offer their download too. A press then tells the player that there is no connection.
        var offersDownload = !tab.IsDowloadedArea && (tab.TabAreaNo == currentArea || (isLater && !isOnline));
        Node state = offersDownload ? TurnOnDownloadButton("Rooms/Download")
            : isLater ? ui.Caption(ui.Texts["Rooms/Locked"])
            : isDone ? ui.Caption(ui.Texts["Completed"])
            : new ProgressBar(ui.Stage, 340) { Value = tab.Progress, Text = $"{(int)(tab.Progress * 100)}%" };

        var canUpdate = tab is { TabAreaNo: > LastRoomWithoutUpdateButton, IsDowloadedArea: true, CanUpdateAreaInfo: true };
        Node? sign = isLater ? ui.Picture("ui/Lock", 90)
            : canUpdate ? TurnOnDownloadButton("Rooms/Update")
            : isDone ? ui.Picture("ui/Checkmark", 90)
            : null;

        var name = ui.Text(Words.Join($"{tab.TabAreaNo}. ", ui.Texts.NameOf(tab.AreaName)), align: Align.Left);
        var middle = new Column(Gap.Small, name, state, tab.Friends?.Invoke()) { FillsWidth = true, Align = Align.Left };
        Put(areaImageComponent, middle, sign);

        Node TurnOnDownloadButton(string words) => ui.SmallButton(ui.Texts[words], () => download(tab.TabAreaNo), Tint.Blue);
    }

    /// <param name="Progress">From 0 to 1.</param>
    /// <param name="Friends">Makes the row of friends who are in this room.</param>
    public sealed record Tab(
        int TabAreaNo, string AreaName, string AreaSprite, float Progress = 0, bool IsDowloadedArea = true, bool IsJustDownloaded = false,
        bool CanUpdateAreaInfo = false, Func<Node?>? Friends = null);
}
