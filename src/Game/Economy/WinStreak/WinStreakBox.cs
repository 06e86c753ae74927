using Dornapel.Game.App;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Economy;

/// <summary>A flame, the number of wins in a row, and a share button.</summary>
public sealed class WinStreakBox : Column
{
    public const string PictureFile = "WinStreakImage.png";

    private readonly Ui ui;

    public WinStreakBox(Ui ui, int streak) : base(Gap.None)
    {
        this.ui = ui;
        var flame = ui.Picture("shop/StreakFlame", 100);
        flame.Begin(ui.Stage.Clocks.Real).ScaleTo(0.96f, 1.08f, 0.4, AutoEase.SineInOut)
            .Then().ScaleTo(1, 1, 0.5, AutoEase.SineInOut).Loop();
        var share = ui.SmallButton(ui.Texts["Streak/Share"], ClickedOnShareBtn, Tint.Blue);
        var winStreakText = ui.Text(ui.Texts["Streak/Count", streak]);
        winStreakText.SingleLineWidth = 330;
        Add(ui.Inset(flame, winStreakText, new Spacer(), share));
    }

    /// <summary>Saves a picture of the screen in the player's folder, and copies the invitation to the clipboard.</summary>
    public static void TakeAScreenShotAndShare(Ui ui, string file = "LevelWinFile.png")
    {
        ui.CopyInvitation();
        var isSaved = SavePicture(ui, file);
        ui.Toast(isSaved ? "Streak/Shared" : "Streak/Copied");
        ui.Game.Log.Debug($"Win Streak Share result: {(isSaved ? file : "no picture")}, selected app: clipboard !");
    }

    private void ClickedOnShareBtn() => TakeAScreenShotAndShare(ui, PictureFile);

    private static bool SavePicture(Ui ui, string file)
    {
        if (ui.Game.Options.Data is not { } folder) return false;
        // The toast of an earlier press doesn't belong in the picture.
        ui.CoverLayer.IsVisible = false;
        try
        {
            // A single moment needs no time to pass.
            Snapshot.Save(ui.Stage, folder.PathOf(file), 540, 960, moments: 1, every: 0, advance: _ => { });
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            ui.Game.Log.Warn($"The picture of the streak can't be saved: {e.Message}");
            return false;
        }
        finally
        {
            ui.CoverLayer.IsVisible = true;
        }
    }
}
