/*
 * Draws one episode as a card whose look is derived from the save, the rooms on this device and
 * the running download. InitThisEpisode passes the due state to Show, which rebuilds the picture
 * and the button. RefreshUI does this only when the state has changed, and then updates the
 * download bar. FinishIt and UnlockIt first draw the old look, animate towards the new one and
 * finish in EndAnimation, which rebuilds the card from the data. Until then, isAnimating keeps
 * InitThisEpisode from redrawing the card.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>The card of an episode: its room, the person it is about, and a button that depends on its state.</summary>
public sealed class MansionEpisodeAbout : Node
{
    /// <summary>The states of the button. <see cref="ButtonState.Help"/> enters the player's current room.</summary>
    public enum ButtonState { Help, Download, Finished, Locked, SideButtonDownload, DownloadRunning }

    /// <summary>
    /// Index of the details that stand in for an episode without its own. Show compares against it
    /// to decide whether the title needs a number.
    /// </summary>
    private const int DefaultEpisode = 0;
    private const float FrameTop = 42;
    private static readonly Vector2 ViewSize = new(864, 436);

    public AreaId Area { get; }

    /// <summary>
    /// The state that is shown. For a locked room that isn't on this device, it is <see cref="ButtonState.SideButtonDownload"/>.
    /// </summary>
    public ButtonState State { get; private set; }

    /// <summary>The button, or the bar of a download.</summary>
    public Node Action => slot.Children[0];

    private readonly Ui ui;
    private readonly RoomsFeature rooms;
    private readonly Node view;
    /// <summary>
    /// Holds one child at a time, which Action reads. Show replaces it on each rebuild, so a
    /// reference to the old button or bar goes stale.
    /// </summary>
    private readonly Row slot = new(Gap.None) { Size = new(290, 110) };
    private readonly Sprite headerImage;
    private readonly Heading episodeName;
    private readonly Label characterName;
    private readonly Label characterAboutInfoText;
    private readonly Sprite tick;
    private readonly LockUnlockAnimation lockImage;
    /// <summary>
    /// Set before the first Show of an animation and cleared only in EndAnimation. A rebuild in
    /// between would empty the view and remove the nodes being animated.
    /// </summary>
    private bool isAnimating;

    private InitializerManager Areas => rooms.Areas;
    private bool IsAreaLocallyCached => Areas.AreaManager.IsAreaAvailable(Area);
    private bool IsEpisodeCompleted => Areas.TaskManager.IsAreaComplete(Area);
    /// <summary>
    /// An episode counts as unlocked if it is finished or is its own mode's current one, even while
    /// the other mode is being played.
    /// </summary>
    private bool IsEpisodeUnlockedInData => IsEpisodeCompleted || Area == Areas.Save.GetCurrentAreaIdByMode(Area.Mode);

    /// <summary>
    /// Falls back from the episode's own details to the default ones of its mode, then to fixed
    /// values, so that the card can be drawn without a CharactersInfoHolder.
    /// </summary>
    private CharactersInfoHolder.EpisodeDetails Details =>
        Areas.CharactersInfoHolder?.GetEpisodeDetails(Area.Number, Area.Mode)
        ?? Areas.CharactersInfoHolder?.GetEpisodeDetails(DefaultEpisode, Area.Mode)
        ?? new(Area.Mode, DefaultEpisode, "Episode", "Baker", "BakerHappy", "BakerHappy", "");

    /// <summary>The state that the card should show now.</summary>
    private ButtonState Due
    {
        // The order of the checks matters. A running download comes first, so a finished room that
        // is being fetched shows the bar instead of the visit button.
        get
        {
            if (rooms.Downloads?.Running == Area) return ButtonState.DownloadRunning;
            if (IsEpisodeCompleted) return ButtonState.Finished;
            if (IsEpisodeUnlockedInData) return IsAreaLocallyCached ? ButtonState.Help : ButtonState.Download;
            return IsAreaLocallyCached ? ButtonState.Locked : ButtonState.SideButtonDownload;
        }
    }

    public MansionEpisodeAbout(Ui ui, RoomsFeature rooms, AreaId area)
    {
        this.ui = ui;
        this.rooms = rooms;
        Area = area;
        Size = new(900, 660);
        Add(new Panel(ui.Art["ui/PanelSmall"]) { Size = new(Width, Height - FrameTop), Y = FrameTop, Pivot = TopLeft });
        view = Add(new Node { Size = ViewSize, Place = new(18, FrameTop + 18), Pivot = TopLeft, HidesOverflow = true, Corner = 28 });
        characterName = ui.Text("", TypeSize.Small, Align.Left);
        characterAboutInfoText = ui.Text("", TypeSize.Tiny, Align.Left);
        characterAboutInfoText.Height = 78;
        Add(new Row(Gap.Small, new Column(Gap.None, characterName, characterAboutInfoText) { Align = Align.Left, FillsWidth = true }, slot)
        {
            Size = new(ViewSize.X, 132),
            Place = new(18, view.Y + ViewSize.Y + 2),
            Pivot = TopLeft,
            Padding = new(Gap.Medium, 0, Gap.Small, 0),
        });
        episodeName = ui.Heading("", TypeSize.Large, Theme.Pink);
        episodeName.Wraps = false;
        headerImage = Add(new Sprite(ui.Art["story/EpisodeHeader"]) { Place = new(Width / 2, 68) });
        headerImage.Add(new Row(Gap.None, episodeName) { Size = new(510, 90), Anchor = new(0.5f, 0), Y = 54 });
        tick = Add(new Sprite(ui.Art["ui/Checkmark"]) { Size = new(130), Place = new(Width - 58, 94) });
        lockImage = Add(new LockUnlockAnimation(ui, 200) { Place = new(Width / 2 + 80, 310) });
        InitThisEpisode();
    }

    /// <summary>Updates the whole card, unless an animation is running on it.</summary>
    public void InitThisEpisode()
    {
        if (!isAnimating) Show(Due, IsEpisodeCompleted, !IsEpisodeUnlockedInData);
    }

    /// <summary>
    /// Action is read after the possible rebuild, so a bar that has just been created gets its
    /// value in the same call: 45 percent gives 0.45 and "45%".
    /// </summary>
    public void RefreshUI()
    {
        if (Due != State) InitThisEpisode();
        if (Action is not ProgressBar fillerImage || rooms.Downloads is null) return;
        var percent = rooms.Downloads.GetDownloaderPercentage;
        fillerImage.Value = percent / 100f;
        fillerImage.Text = $"{percent}%";
    }

    /// <summary>Plays how the episode was finished: the new room wipes in over the old one, and the tick lands.</summary>
    public void FinishIt()
    {
        isAnimating = true;
        // The button already has its new state, while the picture and the tick still show the
        // unfinished episode.
        Show(Due, isFinished: false, isLocked: false);
        // The mask starts with no width and hides its overflow, so widening it uncovers the
        // finished picture without stretching it. At a share of 0.5, the edge is at 432 of 864.
        var finishMask = view.Add(new Node { Size = ViewSize with { X = 0 }, Pivot = TopLeft, HidesOverflow = true });
        finishMask.Add(Picture(isFinished: true, isLocked: false));
        var finishParticle = view.Add(new ClickParticlePlayer(ui) { Y = ViewSize.Y / 2 });
        Begin().Wait(0.4).Then(() => finishParticle.PlayclickParticleSystem()).Change(1, WipeIn).Then(LandTick);

        void WipeIn(double share)
        {
            var edge = ViewSize.X * (float)share;
            finishMask.Width = edge;
            finishParticle.X = edge;
        }

        void LandTick()
        {
            finishParticle.PlayclickParticleSystem();
            tick.IsVisible = true;
            tick.Scale = 2.5f;
            // The tick shrinks from 2.5 to its normal size. The rebuild in EndAnimation then
            // replaces the view's children, which also removes the mask and the particles.
            tick.Grow(1, 0.3, AutoEase.BackOut).Then().Wait(0.6).Then(EndAnimation);
        }
    }

    /// <summary>Plays how the episode is unlocked: the padlock springs off, and the colour returns.</summary>
    public void UnlockIt(double after)
    {
        isAnimating = true;
        // Draws the episode as locked whatever the data says, so that there is a grey picture and
        // a padlock to animate.
        Show(Due, isFinished: false, isLocked: true);
        Begin().Wait(after).Then(() =>
        {
            // Relies on Show adding the picture to the emptied view before the friends. Another
            // order there would break this cast.
            var grey = (ColorChangeScript)view.Children[0];
            grey.Begin().Change(1, t => grey.Saturation = (float)t);
            lockImage.PerformUnlockAnimation(EndAnimation);
        });
    }

    private void EndAnimation()
    {
        isAnimating = false;
        InitThisEpisode();
    }

    /// <summary>
    /// The look is passed separately from the state, because the animations need the old look
    /// together with the button that is due now.
    /// </summary>
    private void Show(ButtonState state, bool isFinished, bool isLocked)
    {
        var details = Details;
        var texts = ui.Texts;
        State = state;
        tick.IsVisible = isFinished;
        lockImage.IsVisible = isLocked;

        var episode = texts.NameOf(details.EpisodeName);
        // Default details are shared by several rooms, so the room's number is added: "Episode"
        // becomes "Episode 7" for room 7.
        var hasOwnDetails = details.EpisodeIndex != DefaultEpisode;
        episodeName.Words = hasOwnDetails ? episode : Words.Join(episode, $" {Area.Number}");
        characterName.Words = texts.NameOf(details.CharacterName);
        characterAboutInfoText.Words = ui.Translate(details.CharacterAboutInfo);

        headerImage.Picture = ui.Art[isLocked ? "story/EpisodeHeaderLocked" : "story/EpisodeHeader"];
        episodeName.Outline = isLocked ? Tint.Grey.Rim : Theme.Pink.Rim;
        characterName.Colour = Colour.Of(isLocked ? "#8d8480" : "#e8388a");
        characterAboutInfoText.Colour = isLocked ? Tint.Grey.Rim : Ink.Cocoa;

        foreach (var old in view.Children.ToList()) old.Remove();
        view.Add(Picture(isFinished, isLocked));
        // Rooms are numbered from 1, but FriendsInArea is asked by an index from 0.
        var roomIndex = Area.Number - 1;
        if (Area.Mode == CharType.Character && rooms.FriendsInArea?.Invoke(roomIndex) is { } friends)
        {
            view.Add(friends).Pivot = new(1);
            friends.Place = ViewSize - new Vector2(Gap.Small);
        }

        // Locked and SideButtonDownload share the last case: both show the grey button, which
        // explains the lock instead of starting a download.
        slot.Refill(state switch
        {
            ButtonState.DownloadRunning => new ProgressBar(ui.Stage, slot.Width, ProgressFill.Green) { Text = "0%" },
            ButtonState.Download => Button("Episodes/Download", Tint.Gold, OpenEpisode),
            ButtonState.Help => Button("Episodes/Enter", Tint.Green, OpenEpisode),
            ButtonState.Finished => Button("Episodes/Visit", Tint.Blue, OpenEpisode),
            _ => Button("Episodes/Locked", Tint.Grey, OnLockButtonClick),
        });

        Node Button(string words, Tint tint, Action press) => ui.SmallButton(texts[words], press, tint, slot.Width);
    }

    private ColorChangeScript Picture(bool isFinished, bool isLocked)
    {
        var picture = new ColorChangeScript { Size = ViewSize, Pivot = TopLeft, Saturation = isLocked ? 0 : 1 };
        picture.Add(new Row(Gap.None) { Size = ViewSize, Pivot = TopLeft, Fill = Colour.Of("#bfe6e0"), Order = -2 });
        var characterImage = $"characters/{(isFinished ? Details.CharacterFinishSprite : Details.CharacterSprite)}";
        // A locked card also shows the padlock, at about x 512 in the view, so the download
        // picture moves from the middle, 432, to 205.
        if (!IsAreaLocallyCached)
            picture.Add(new Sprite(ui.Art["story/Download"]) { Size = new(240), Place = new(isLocked ? 205 : ViewSize.X / 2, 240) });
        else if (ui.Art.Has(characterImage))
            picture.Add(new Sprite(ui.Art[characterImage]) { Size = new(410), Pivot = new(0, 1), Y = ViewSize.Y + 14 });
        Areas.AreaManager.Read(Area, content =>
        {
            // The picture may have been replaced by a later Show before the content arrives. Order
            // -1 puts the room between the background and the character, however late it is added.
            if (content is null || picture.Life.HasEnded) return;
            var record = isFinished ? Areas.Save.GetAreaData(Area) : null;
            picture.Add(new AreaPicture(ui, content, ViewSize, record, isFinished) { Pivot = TopLeft, Order = -1 });
        });
        return picture;
    }

    private void OnLockButtonClick() => ui.Bubble.ShowMessageAt(ui.Texts["Episodes/LockedWhy"], slot);

    // Even a finished room may have to be downloaded, for example on a new device.
    private void OpenEpisode()
    {
        // Without a download service, a missing room goes to rooms.OpenEpisode as well, and a
        // false result leads to the message.
        if (!IsAreaLocallyCached && rooms.Downloads is { } downloads) downloads.CheckAndStartSpecificAreaDownloadArea(Area);
        else
        {
            var isOpen = rooms.OpenEpisode(Area);
            if (isOpen) ui.Stage.Sound("UiPopupClose");
            else ui.Toast("Rooms/NotLoaded");
        }
        // A download that has just started can turn the button into a bar at once.
        RefreshUI();
    }
}
