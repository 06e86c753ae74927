using Dornapel.Game.Foundation;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>What every screen is handed: the stage and its layers, the player's hands, the ground floor, and what all share.</summary>
public sealed class Ui
{
    public GameRoot Game { get; }

    public Stage Stage { get; }

    public InputRouter Input { get; }

    public Gallery Art => Stage.Gallery;

    public Texts Texts => Stage.Texts;

    /// <summary>Holds the home, or a level.</summary>
    public Node SceneLayer { get; }

    /// <summary>Holds dialogs and full pages, the newest in front.</summary>
    public Node PanelLayer { get; }

    /// <summary>Holds what flies over the panels, and bubbles.</summary>
    public Node FlightLayer { get; }

    /// <summary>Holds what hides everything for a while.</summary>
    public Node CoverLayer { get; }

    /// <summary>The shows of rewards that were granted: chest, cart, flights, tooltip.</summary>
    public RewardShows Rewards => field ??= new(this);

    /// <summary>Single flights, and the places at which they land.</summary>
    public ItemMover ItemMover => field ??= new(this);

    /// <summary>The open panels, the one in front last.</summary>
    public IReadOnlyList<Popup> Panels => panels.Open;

    public Signal<Popup> PanelOpened => panels.Opened;

    public Signal<Popup> PanelClosed => panels.Closed;

    /// <summary>A panel has left that an advertisement may follow.</summary>
    public Signal InterstitialWanted { get; }

    /// <summary>What Escape does when no panel is open and nothing on the stage uses it.</summary>
    public Action? BackWithNothingOpen { get; set; }

    /// <summary>Has none to show until an ad network is plugged in.</summary>
    public IRewardedAds Ads { get => field ??= new NoRewardedAds(this); set; }

    /// <summary>The one speech bubble.</summary>
    public Bubble Bubble => field ??= FlightLayer.Add(new Bubble(this));

    public ImmidiateClickDetect ImmidiateClickDetect => field ??= new(Stage.Clocks.Real);

    public LoaderController Loader => field ??= new(this);

    /// <summary>Opens the popups of teams, chats and profiles by their kind.</summary>
    public PopupManager PopupManager { get; }

    private readonly OpenPopupDetailHandler panels;

    public Ui(GameRoot game, Stage stage, InputRouter input)
    {
        Game = game;
        Stage = stage;
        Input = input;
        SceneLayer = Layer("Scene");
        PanelLayer = Layer("Panels");
        FlightLayer = Layer("Flights");
        CoverLayer = Layer("Cover");
        panels = new(game, stage.Clocks.Game);
        InterstitialWanted = new(game.Log, nameof(InterstitialWanted));
        PopupManager = new(this);
        PopupManager.Register(SelectPopup.InternetConnetionPopup, NoInternet);
        input.BackUnused += () => BackWithNothingOpen?.Invoke();
        game.Vexo_GameDelegates.ShowToastMessage.Listen(Toast, stage.Root.Life);

        Node Layer(string name)
        {
            var layer = stage.Root.Add(new Node { Name = name, Size = stage.Size, Pivot = default });
            stage.Resized += () => layer.Size = stage.Size;
            return layer;
        }
    }

    /// <summary>
    /// Opens a panel in front of all others. One that is open, or was, stays as it is, and so does any while a <see cref="Popup.IsLast"/>
    /// is open.
    /// </summary>
    /// <param name="owner">The panel vanishes when this ends, without <see cref="Popup.Closed"/>.</param>
    public T Open<T>(T panel, Life? owner = null) where T : Popup
    {
        if (Panels.Any(open => open.IsLast)) return panel;
        if (panel.Parent is not null || panel.Life.HasEnded || owner is { HasEnded: true }) return panel;
        PanelLayer.Add(panel).Show();
        if (owner is not null) panel.Life.Own(owner.AtEnd(panel.Remove));
        panels.OnPopupOpen(panel);
        panel.Start();
        return panel;
    }

    /// <summary>The player can do nothing until the hold is released, or until <paramref name="life"/> ends.</summary>
    /// <param name="owner">Who blocks, for the log and for testers.</param>
    public Hold Block(string owner, Life life)
    {
        var hold = Input.Blocks.Take(owner);
        life.Own(hold);
        return hold;
    }

    /// <summary>Says one short line for a moment.</summary>
    /// <param name="text">The key of a text, or finished words.</param>
    public void Toast(string text) => Toast(Translate(text));

    public void Toast(Words text) => ToastMessage.Show(this, text);

    /// <summary>Asks yes or no. A question that is still open makes way, and neither of its answers is heard.</summary>
    /// <param name="owner">The question vanishes when this ends.</param>
    public ConfimationPopupController ShowConfimationPopUp(Words header, Words text, Action? yes, Action? no = null, Life? owner = null)
    {
        Panels.OfType<ConfimationPopupController>().FirstOrDefault()?.Remove();
        return Open(new ConfimationPopupController(this, header, text, yes, no), owner);
    }

    /// <summary>Says that what the player has asked for needs a connection.</summary>
    public void ShowNoInternet() => Open(NoInternet());

    /// <summary>The text of a key; what is no key stays as it is.</summary>
    public Words Translate(string text) => Texts.Or(text, text);

    public void CopyToClipboard(string text) => Input.TextHost.Clipboard = text;

    internal void Forget(Popup panel)
    {
        Input.Uncovered();
        panels.OnPopupClose(panel);
    }

    private InternetConnectionPopUpUI NoInternet() => Panels.OfType<InternetConnectionPopUpUI>().FirstOrDefault() ?? new(this);
}
