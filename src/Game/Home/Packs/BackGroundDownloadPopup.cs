/*
 * Shows the player one view of the handler's state, whichever way a download was started. The
 * callback given to Follow copies that state into the caption, the bar and the button. Opening the
 * panel and clicking the button share one method, which leaves the checks and the failure messages
 * to the handler.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Home;

/// <summary>Starts the next download if none is running, and shows its progress. Closing the panel doesn't stop it.</summary>
public sealed class BackGroundDownloadPopup : Dialog
{
    private readonly AutoDownloadHandler handler;

    public BackGroundDownloadPopup(Ui ui, AutoDownloadHandler handler) : base(ui, ui.Texts["Packs/Title"], Theme.Teal)
    {
        this.handler = handler;
        var downloadingCaption = ui.Text("");
        var mySlider = new ProgressBar(ui.Stage, 640, ProgressFill.Green);
        var downloadBtn = ui.MainButton(Texts["Episodes/Download"], StartDownload);
        Content.Put(ui.Showpiece("story/Download", 260), downloadingCaption, mySlider, downloadBtn);
        ui.Game.Vexo_GameDelegates.onAnyAreaDownloaded.Listen(Close, Life);
        ui.Follow(this, () =>
        {
            var isRunning = handler.Running is not null;
            var isWanted = handler.Wanted is not null;
            mySlider.IsVisible = isRunning;
            downloadBtn.IsVisible = isWanted && !isRunning;
            mySlider.Value = handler.GetDownloaderPercentage / 100f;
            mySlider.Words = handler.GetDownloadSize;
            // A running download is tested first, because the room being fetched can still count
            // as wanted until its pack is stored.
            var caption = isRunning ? handler.GetDownloadCaption
                : isWanted ? "Packs/Offer"
                : "Packs/Nothing";
            downloadingCaption.Words = Texts[caption];
        });
    }

    protected override void Opened() => StartDownload();

    private void StartDownload()
    {
        // Does nothing while a download runs or when no room is wanted. After a failure Running is
        // null again, so a click makes a new attempt.
        if (handler is { Running: null, Wanted: { } area }) handler.CheckAndStartSpecificAreaDownloadArea(area);
    }
}
