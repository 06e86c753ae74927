using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// Opens the popups of teams, chats and profiles by their kind, alone or beside the others. It first waits for popups that are closing and
/// for data that is being loaded. Later rooms register how each popup is made.
/// </summary>
public sealed partial class PopupManager(Ui ui)
{
    private const double FirstWaitSeconds = 0.1;
    private const double MaxWaitSeconds = 10;

    /// <summary>Whether players or teams are being loaded. Set by the room that loads them.</summary>
    public Func<bool> IsFetching { get; set; } = () => false;

    public Func<bool> IsLoadedUsersAndTeams { get; set; } = () => true;

    public bool CheckAnyPopupOpen => OpenPopups.Count > 0;

    /// <summary>The number of popups that are open or still closing.</summary>
    public int CheckActivatePopupCount => popups.Values.Count(popup => popup.IsOpen || popup.IsClosing);

    private List<Popup> OpenPopups => [.. popups.Values.Where(popup => popup.IsOpen)];

    private Clock Clock => ui.Stage.Clocks.Real;

    private readonly Dictionary<SelectPopup, Func<Popup?>> makers = [];
    private readonly SortedDictionary<SelectPopup, Popup> popups = [];
    private readonly Dictionary<SelectPopup, Routine> openings = [];

    public void Register(SelectPopup kind, Func<Popup> make) => makers[kind] = make;

    /// <summary>
    /// Registers a kind that has no popup. Opening it calls <paramref name="goThere"/>, which leads to a place on the home screen.
    /// </summary>
    public void Lead(SelectPopup kind, Action goThere) => makers[kind] = () =>
    {
        goThere();
        return null;
    };

    public bool CanOpen(SelectPopup kind) => makers.ContainsKey(kind);

    /// <summary>Opens the popup of a kind, as soon as nothing is loading or closing.</summary>
    /// <param name="isOffOtherPopup">Whether all open popups close first, even one of the same kind.</param>
    public void WhichPopupOn(SelectPopup kind, bool isOffOtherPopup) => WhichPopupOn<Popup>(kind, isOffOtherPopup, fill: _ => { });

    /// <inheritdoc cref="WhichPopupOn(SelectPopup, bool)"/>
    /// <param name="fill">Gives the popup its data before it is shown.</param>
    /// <param name="owner">The popup is removed when this ends.</param>
    public void WhichPopupOn<T>(SelectPopup kind, bool isOffOtherPopup, Action<T> fill, Life? owner = null) where T : class
    {
        openings.GetValueOrDefault(kind)?.Stop();
        openings[kind] = Clock.Run(WaitAndOpen(kind, isOffOtherPopup, fill, owner), ui.PanelLayer.Life);
    }

    /// <summary>Closes the popup of a kind, or keeps it from opening if it is about to.</summary>
    public void WhichPopupOff(SelectPopup kind)
    {
        openings.GetValueOrDefault(kind)?.Stop();
        GetPopup(kind)?.Close();
    }

    /// <summary>Closes all popups, and stops those that are about to open.</summary>
    public void AllPopupsOff()
    {
        foreach (var kind in makers.Keys) WhichPopupOff(kind);
    }

    /// <summary>Returns the popup of a kind if it is open.</summary>
    public Popup? GetPopup(SelectPopup kind) => popups.GetValueOrDefault(kind) is { IsOpen: true } popup ? popup : null;

    /// <summary>Shows reloaded players and teams in all open popups.</summary>
    public void UpdatePopups()
    {
        if (!IsLoadedUsersAndTeams() || IsFetching()) return;
        foreach (var popup in OpenPopups.OfType<IPopupView>()) popup.UpdatePopup();
    }

    public void MailBoxPanelOn() => OpenIfLoaded(SelectPopup.InboxPopup);

    private void OpenIfLoaded(SelectPopup kind)
    {
        if (ui.Game.InternetConnection.IsInternetOff) ui.Toast(ToastMessage.Offline);
        else if (!IsLoadedUsersAndTeams()) ui.Toast(ToastMessage.PleaseWait);
        else WhichPopupOn(kind, isOffOtherPopup: true);
    }

    private IEnumerable<Wait> WaitAndOpen<T>(SelectPopup kind, bool isAlone, Action<T> fill, Life? owner) where T : class
    {
        yield return Wait.Seconds(FirstWaitSeconds);
        var deadline = Clock.Now + MaxWaitSeconds;
        yield return Wait.Until(() => !IsFetching() || Clock.Now >= deadline);
        if (IsFetching())
        {
            ui.Toast(ToastMessage.Offline);
            yield break;
        }
        yield return Wait.Until(NoneIsClosing);
        // Another call may open something while this one waits.
        while (isAlone && CheckAnyPopupOpen)
        {
            foreach (var other in OpenPopups) other.Close();
            yield return Wait.Until(NoneIsClosing);
        }
        var popup = GetPopup(kind) ?? makers.GetValueOrDefault(kind)?.Invoke();
        if (popup is null) yield break;
        if (popups.GetValueOrDefault(kind) != popup) popup.Life.AtEnd(() => Forget(kind, popup));
        popups[kind] = popup;
        fill((T)(object)popup);
        // Does nothing if the popup is already open.
        ui.Open(popup, owner);
    }

    private bool NoneIsClosing() => !popups.Values.Any(popup => popup.IsClosing);

    private void Forget(SelectPopup kind, Popup popup)
    {
        if (popups.GetValueOrDefault(kind) == popup) popups.Remove(kind);
    }
}
