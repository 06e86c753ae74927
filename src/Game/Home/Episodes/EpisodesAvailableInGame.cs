using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>The page of episodes: a card for each room of one mode, under a switch between the modes.</summary>
public sealed class EpisodesAvailableInGame : Node
{
    private const float HeadHeight = 342;

    public CharType Mode { get; private set; }
    public ScrollView ListItemRect { get; }
    public IEnumerable<MansionEpisodeAbout> MansionEpisodeAbouts => episodeTargetParent.Children.OfType<MansionEpisodeAbout>();
    public TasksPopup Switch { get; }

    /// <summary>A button on the last card. It leads to the other mode, if only that one has rooms left.</summary>
    public Button? OthersButton { get; private set; }

    private readonly Ui ui;
    private readonly RoomsFeature rooms;
    private readonly Button downloadButton;
    private readonly Badge pendingBadge;
    private readonly Column episodeTargetParent = new(Gap.Tiny) { Padding = new(0, Gap.Small, 0, Gap.Large) };

    public EpisodesAvailableInGame(Ui ui, RoomsFeature rooms)
    {
        this.ui = ui;
        this.rooms = rooms;
        Size = new(Stage.Width, Stage.Height);
        Pivot = TopLeft;
        Add(new Sprite(ui.Art["story/EpisodesBackdrop"]) { Size = Size, Pivot = TopLeft, IsStill = true });
        ListItemRect = Add(new ScrollView(episodeTargetParent) { Y = HeadHeight, Pivot = TopLeft });
        ListItemRect.Size = new(Width, Height - HeadHeight - Page.BarHeight);
        var head = Add(new Node { Size = new(Width, HeadHeight + 4), Pivot = TopLeft, IsStill = true });
        head.Add(new Row(Gap.None) { Size = new(Width, HeadHeight), Pivot = TopLeft, Fill = Colour.Of("#12707c") });
        head.Add(new Row(Gap.None) { Size = new(Width, 8), Y = HeadHeight - 4, Pivot = TopLeft, Fill = Colour.Of("#ffc83c") });
        head.Add(new Sprite(ui.Art["story/EpisodesAwning"]) { Pivot = TopLeft, Y = -56 });
        var title = ui.Heading(ui.Texts["Episodes/Title"], TypeSize.Title, Theme.Teal);
        head.Add(new Row(Gap.Medium, ui.Picture("story/EpisodesIcon", 150), title) { Place = new(Width / 2, 88) });
        Switch = Add(new TasksPopup(ui, mode => OnGivenTab(rooms.Areas.Save.GetCurrentAreaIdByMode(mode))) { Place = new(Width / 2, 264) });

        downloadButton = Add(ui.RoundButton("Get rooms", "story/Download", OnDownloadButtonClick));
        downloadButton.Place = new(Width - 96, 96);
        downloadButton.IsVisible = false;
        pendingBadge = downloadButton.Add(new Badge(ui));
        var hub = ui.Game.Vexo_GameDelegates;
        hub.onAnyAreaDownloaded.Listen(OnActiveEpisodeDownloaded, Life);
        hub.onCharacterInfoDownload.Listen(OnActiveEpisodeDownloaded, Life);
        rooms.EpisodeWanted.Listen(OnGivenTab, Life);
        OpenTabPanel(rooms.Areas.Save.CurrentMode);
        ui.Follow(this, CheckUpdate);
    }

    /// <summary>Called each time the page opens, to show the room that the player is working on.</summary>
    public void TaskButtonClick() => OnGivenTab(rooms.Areas.Save.CurrentAreaId);

    /// <summary>Lists the rooms of a mode, and scrolls to one of them.</summary>
    public void OnGivenTab(AreaId area)
    {
        OpenTabPanel(area.Mode);
        ScrollToChild(area);
        ShowProgress();
    }

    private void OpenTabPanel(CharType mode)
    {
        Mode = mode;
        Switch.SetButton(mode);
        var numbers = Enumerable.Range(1, rooms.Areas.AreaManager.GetMaxAreaCount(mode));
        episodeTargetParent.Refill(
            [.. numbers.Select(number => new MansionEpisodeAbout(ui, rooms, new(mode, number))), CommingSoonEpisode()]);
    }

    // A room that doesn't exist yet has no card. The list then scrolls to its end, where the coming rooms are announced.
    private void ScrollToChild(AreaId area)
    {
        var card = MansionEpisodeAbouts.FirstOrDefault(card => card.Area == area);
        var middle = card is null ? float.MaxValue : episodeTargetParent.ToLocal(card.ToSurface(card.Size / 2)).Y;
        ListItemRect.Offset = Math.Clamp(middle - ListItemRect.Height / 2, 0, ListItemRect.End);
    }

    /// <summary>If a room was finished since the last visit to this page, shows once how it is rebuilt and the next one unlocks.</summary>
    private void ShowProgress()
    {
        var key = $"{Mode}EpisodeSeen";
        var current = rooms.Areas.Save.GetCurrentAreaIdByMode(Mode).Number;
        if (ui.Game.SPrefs.GetInt(key, 1) >= current) return;
        ui.Game.SPrefs.SetInt(key, current);
        var finishedCard = CardOf(current - 1);
        var currentCard = CardOf(current);
        finishedCard?.FinishIt();
        currentCard?.UnlockIt(after: 2);

        MansionEpisodeAbout? CardOf(int number) => MansionEpisodeAbouts.ElementAtOrDefault(number - 1);
    }

    private void CheckUpdate()
    {
        foreach (var card in MansionEpisodeAbouts) card.RefreshUI();
        downloadButton.IsVisible = rooms.Downloads is { Running: not null } or { Wanted: not null };
        if (downloadButton.IsVisible) pendingBadge.Count = rooms.Downloads!.GetTotalPendingDownloadsAreaCount();
    }

    private void OnDownloadButtonClick()
    {
        if (ui.Game.InternetConnection.IsInternetOff) ui.Toast(ToastMessage.Offline);
        // Without a connection, this opens a panel that says the same.
        rooms.Downloads?.OpenBackGroundDownloadPopUp();
    }

    private void OnActiveEpisodeDownloaded()
    {
        foreach (var card in MansionEpisodeAbouts) card.InitThisEpisode();
    }

    private Column CommingSoonEpisode()
    {
        var words = new Column(Gap.Tiny, ui.Heading(ui.Texts["Episodes/ComingSoon"], TypeSize.Title, Theme.Purple)) { Width = 360 };
        var inside = new Row(Gap.Small, ui.Picture("story/ComingSoonDish", 420), words)
        {
            Size = new(852, 326),
            Corner = 28,
            Fill = Colour.Of("#7a3fb0"),
        };
        OfferOtherMode(inside, words);
        var card = new Column(Gap.None, inside) { Ground = ui.Art["ui/PanelSmall"], Padding = new(24, 22, 24, 32) };
        return new(Gap.None, card) { Padding = new(0, Gap.Large, 0, 0) };
    }

    /// <summary>
    /// If the player has finished all rooms of this mode, invites them to the other mode, where stars can still be spent.
    /// </summary>
    private void OfferOtherMode(Row card, Column words)
    {
        var areas = rooms.Areas.AreaManager;
        var save = rooms.Areas.Save;
        var otherRoom = save.GetCurrentAreaIdByMode(Mode == CharType.Character ? CharType.Pet : CharType.Character);
        var isModeFinished = !areas.IsValidAreaForType(save.GetCurrentAreaIdByMode(Mode));
        if (!isModeFinished || !areas.IsValidAreaForType(otherRoom)) return;

        var wholeCard =
            card.Add(new TouchAreaDetector { Name = "Coming soon", Size = card.Size, Anchor = new(0.5f), Floats = true, Order = -1 });
        wholeCard.Pressed += () => OnGivenTab(otherRoom);
        var name = ui.Texts.NameOf(otherRoom.Mode == CharType.Character ? "Baker" : "Dog");
        var roomsLeft = areas.GetMaxAreaCount(otherRoom.Mode) - otherRoom.Number + 1;
        var invitation = ui.Text(ui.Texts["Episodes/OthersWait", ("name", name), ("count", roomsLeft)], TypeSize.Small);
        invitation.Colour = Colour.White;
        OthersButton = ui.SmallButton(ui.Texts["Events/View"], wholeCard.Press);
        words.Refill(ui.Heading(ui.Texts["Episodes/ComingSoon"], TypeSize.Large, Theme.Purple), invitation, OthersButton);
    }
}
