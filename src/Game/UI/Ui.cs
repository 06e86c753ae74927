using Dornapel.Game.Foundation;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>Passed to every screen: the stage with its layers, the player's input, the game, and everything that screens share.</summary>
public sealed class Ui
{
    public GameRoot Game { get; }

    public Stage Stage { get; }

    public InputRouter Input { get; }

    public Gallery Art => Stage.Gallery;

    public Texts Texts => Stage.Texts;

    /// <summary>Holds the home screen, or a level.</summary>
    public Node SceneLayer { get; }

    /// <summary>Holds dialogs and full pages, the newest in front.</summary>
    public Node PanelLayer { get; }

    /// <summary>Holds bubbles, and everything that flies over the panels.</summary>
    public Node FlightLayer { get; }

    /// <summary>Holds everything that covers the whole screen for a while.</summary>
    public Node CoverLayer { get; }

    /// <summary>The animations of rewards that were granted: chest, cart, flights, tooltip.</summary>
    public RewardShows Rewards => field ??= new(this);

    /// <summary>Single flights, and the targets that they fly to.</summary>
    public ItemMover ItemMover => field ??= new(this);

    /// <summary>The open panels, the one in front last.</summary>
    public IReadOnlyList<Popup> Panels => panels.Open;

    public Signal<Popup> PanelOpened => panels.Opened;

    public Signal<Popup> PanelClosed => panels.Closed;

    /// <summary>Raised when a panel has closed and an advertisement may follow.</summary>
    public Signal InterstitialWanted { get; }

    /// <summary>The action of Escape while no panel is open and nothing on the stage uses the key.</summary>
    public Action? BackWithNothingOpen { get; set; }

    /// <summary>The source of advertisements. It has none until an ad network is plugged in.</summary>
    public IRewardedAds Ads { get => field ??= new NoRewardedAds(this); set; }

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
            var layer = stage.Root.Add(new Node { Name = name, Size = stage.Size, Pivot = Node.TopLeft });
            stage.Resized += () => layer.Size = stage.Size;
            return layer;
        }
    }

    /// <summary>
    /// Opens a panel in front of all others. Does nothing if the panel was opened before, or while a panel with
    /// <see cref="Popup.BlocksOtherPanels"/> is open.
    /// </summary>
    /// <param name="owner">The panel is removed when this ends, without <see cref="Popup.Closed"/>.</param>
    public T Open<T>(T panel, Life? owner = null) where T : Popup
    {
        if (Panels.Any(open => open.BlocksOtherPanels)) return panel;
        if (panel.Parent is not null || panel.Life.HasEnded || owner is { HasEnded: true }) return panel;
        PanelLayer.Add(panel).Show();
        if (owner is not null) panel.Life.Own(owner.AtEnd(panel.Remove));
        panels.OnPopupOpen(panel);
        panel.Start();
        return panel;
    }

    /// <summary>Blocks all input until the hold is released, or until <paramref name="life"/> ends.</summary>
    /// <param name="owner">The name of the caller, for the log and for testers.</param>
    public Hold Block(string owner, Life life)
    {
        var hold = Input.Blocks.Take(owner);
        life.Own(hold);
        return hold;
    }

    /// <summary>Shows a short line of text for a moment.</summary>
    /// <param name="text">The key of a text, or the text itself.</param>
    public void Toast(string text) => Toast(Translate(text));

    public void Toast(Words text) => ToastMessage.Show(this, text);

    /// <summary>Asks yes or no. Replaces a question that is still open, without calling its callbacks.</summary>
    /// <param name="owner">The question is removed when this ends.</param>
    public ConfimationPopupController ShowConfimationPopUp(Words header, Words text, Action? yes, Action? no = null, Life? owner = null)
    {
        Panels.OfType<ConfimationPopupController>().FirstOrDefault()?.Remove();
        return Open(new ConfimationPopupController(this, header, text, yes, no), owner);
    }

    /// <summary>Tells the player that a connection is needed.</summary>
    public void ShowNoInternet() => Open(NoInternet());

    /// <summary>Returns the text of a key. Anything else is returned as it is.</summary>
    public Words Translate(string text) => Texts.Or(text, text);

    public void CopyToClipboard(string text) => Input.TextHost.Clipboard = text;

    internal void Forget(Popup panel)
    {
        Input.CoverRemoved();
        panels.OnPopupClose(panel);
    }

    private InternetConnectionPopUpUI NoInternet() => Panels.OfType<InternetConnectionPopUpUI>().FirstOrDefault() ?? new(this);
}
