using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Shows the server's time beside the device's, and opens the system's settings for the time.</summary>
public sealed class Vexo_TimeMismatchPopUpUI : Dialog
{
    public TextButton OkButton { get; }

    public Vexo_TimeMismatchPopUpUI(Ui ui) : base(ui, ui.Texts["Clock/Title"], Theme.Blue)
    {
        var calendar = ui.Game.Calendar;
        OkButton = ui.MainButton(Texts["Button/AllRight"], OnButtonClick_Ok);
        Content.Put(
            ui.Showpiece("ui/Stopwatch", 260),
            ui.Text(Texts["Clock/Text"]),
            Time("Clock/Server", calendar.Now),
            Time("Clock/Device", calendar.DeviceNow),
            OkButton);

        Row? Time(string key, DateTime time) =>
            calendar.IsCheckedServerTime ? ui.Inset(ui.Text(Texts[key, ("time", Timers.Text(time))], TypeSize.Small)) : null;
    }

    /// <summary>Opens the panel, or closes it if the times agree.</summary>
    public static void CheckForTimeMismatchResult(Ui ui, bool isMismatch)
    {
        var open = ui.Panels.OfType<Vexo_TimeMismatchPopUpUI>().FirstOrDefault();
        if (!isMismatch) open?.Close();
        else if (open is null) ui.Open(new Vexo_TimeMismatchPopUpUI(ui));
    }

    /// <summary>Closes the panel, and shows the waiting sign until the server has answered with its time, or until a time-out.</summary>
    public static IEnumerable<Wait> OnClosePopUpAndCheckForTimeMismatch(Ui ui)
    {
        CheckForTimeMismatchResult(ui, isMismatch: false);
        ui.Loader.On();
        ui.Game.Calendar.FetchServerTime();
        yield return Wait.Until(() => ui.Game.Calendar.IsServerTimeFatchComplete || !ui.Loader.IsActive);
        ui.Loader.Off();
    }

    private void OnButtonClick_Ok()
    {
        Close();
        var hasOpened = Ui.Game.Options.OpenDateSettings();
        if (!hasOpened) Ui.Toast("Clock/NoSettings");
    }
}
