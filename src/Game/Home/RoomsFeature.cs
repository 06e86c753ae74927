using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>The rooms of the bakery behind the home page, with their tasks and their story.</summary>
public sealed class RoomsFeature : IFeature
{
    public InitializerManager Areas { get; private set; } = null!;

    public UserDataRefreshManager Refresh { get; private set; } = null!;

    /// <summary>Null while the player is not at home.</summary>
    public RoomPage? RoomPage { get; private set; }

    /// <summary>Raised when the player asks for a room that isn't on this device. The page of episodes is already open.</summary>
    public Signal<AreaId> EpisodeWanted { get; private set; } = null!;

    /// <summary>Null after each homecoming, until the player opens the page.</summary>
    public EpisodesAvailableInGame? EpisodesPage { get; private set; }

    /// <summary>Null in a game that can't download rooms.</summary>
    public IEpisodeDownloads? Downloads { get; set; }

    /// <summary>
    /// Makes the row of friends in a room. The argument is the room's number, counted from 0. Without friends, the row stays hidden.
    /// </summary>
    public Func<int, Node?>? FriendsInArea { get; set; }

    public ClipLibrary Clips => field ??= new(ClipReader.Read(app.Assets.Read("clips/rooms.json")), app.Game.Log);

    private GameApp app = null!;

    private bool IsChestDue => Areas.Episodes.Pending is not null || Areas.TaskManager.IsCurrentAreaComplete;

    public void PlugInto(GameApp app)
    {
        this.app = app;
        var game = app.Game;
        var sockets = app.Sockets;
        Areas = new(game, new ResourceAssetLoader(app.Assets, game.RemoteConfiguration));
        EpisodeWanted = new(game.Log, nameof(EpisodeWanted));
        Refresh = new(game, Areas, () => (app.Home.Find(CharacterIconDataSet.ButtonName) as CharacterIconDataSet)?.SetData(), app.Life);
        foreach (var mode in new[] { CharType.Character, CharType.Pet }) game.CloudSave.UserData.FollowNumbers(Episodes.KeyOf(mode));

        sockets.Pages.Add(new(HomePage.Home, MakePage));
        sockets.Pages.Add(new(HomePage.Areas, MakeEpisodes));
        app.Home.onTabChanged.Listen(page =>
        {
            if (page == HomePage.Areas) EpisodesPage?.TaskButtonClick();
        }, app.Life);
        sockets.SceneWaits.Add(new(MyScenes.LevelScene, "the room", () => RoomPage?.IsAreaFullyInitialized ?? true, MaxSeconds: 5));
        app.SceneController.Arrived.Listen(_ => TellDarkIntroduction(), app.Life);
        sockets.HomeCorners.Add(_ => new TaskNotificationButtonHandler(app.Ui, Areas, () => ShowPanel()));
        sockets.HomeCorners.Add(_ => new CharacterIconDataSet(app.Ui, Areas, SwitchCharType));
        sockets.HomeSteps.Add(new HomeStep("EpisodeGift", () => IsChestDue, ShowChest), HomeStepOrder.Gift);
        app.Doors.Lead(Door.Tasks, ShowPanel);
        sockets.SavePictures.Add((save, size) => new SavedRoom(app.Ui, Areas, save, size));
        RoomsTesting.PlugInto(app, this);
    }

    public RoomPage MakePage()
    {
        Areas.Reinitialize();
        var page = new RoomPage(app, Areas, Clips);
        RoomPage = page;
        page.Life.AtEnd(() =>
        {
            if (RoomPage == page) RoomPage = null;
        });
        return page;
    }

    /// <summary>Opens the tasks of the current room, and shows that room first if another one is visible.</summary>
    public void ShowPanel(Action? closed = null)
    {
        var area = Areas.Save.CurrentAreaId;
        if (RoomPage is not { } page || app.Ui.Panels.Any(panel => panel is RoomOverlay)) closed?.Invoke();
        else if (IsChestDue) ShowChest(() => closed?.Invoke());
        else if (!Areas.AreaManager.IsAreaAvailable(area))
        {
            OpenEpisodePopup(area);
            closed?.Invoke();
        }
        else if (Areas.AreaManager.IsPlayableAreaLoaded) Open(isThere: true);
        else page.ChangeBehindCover(Areas.ChangeArea, Open);

        void Open(bool isThere)
        {
            app.Home.OpenPage(HomePage.Home);
            if (isThere) new DecorationUIHandler(RoomPage!).OpenOverRoom(closed);
            else closed?.Invoke();
        }
    }

    /// <summary>Opens a room from the page of episodes. A finished room is rebuilt while the player watches.</summary>
    /// <returns>False if the room is still locked or not on this device. Nothing happens then.</returns>
    public bool OpenEpisode(AreaId area)
    {
        var current = Areas.Save.GetCurrentAreaIdByMode(area.Mode);
        if (RoomPage is not { } page || area.Number > current.Number || !Areas.AreaManager.IsAreaAvailable(area)) return false;
        // If a mode's current room is missing, an earlier one stands in. The player works on that earlier room, and doesn't just visit it.
        var isStandIn = Areas.AreaManager.IsValidAreaForType(current) && Areas.AreaManager.IsThisFallBackArea(area);
        if (area == Areas.Save.CurrentAreaId && Areas.AreaManager.IsPlayableAreaLoaded)
        {
            var block = app.Ui.Block("the way to the room", page.Life);
            page.Camera.SetDefaultCameraPosition(0.2, () =>
            {
                block.Release();
                app.Home.OpenPage(HomePage.Home);
            });
        }
        else page.ChangeBehindCover(LoadRoom, RevealVisited);
        return true;

        void LoadRoom(Action<bool> done)
        {
            app.Home.OpenPage(HomePage.Home);
            // Switching to a mode reports a stand-in as a failure, although it is the room that the player chose here.
            if (area == current) Areas.SwitchToMode(area.Mode, done);
            else if (isStandIn) Areas.SwitchToMode(area.Mode, _ => done(Areas.AreaManager.IsAreaLoaded(area)));
            else Areas.VisitArea(area, done);
        }

        void RevealVisited(bool isThere)
        {
            if (isThere && area != current && !isStandIn) RevealViewController.ShowRevealView(page);
        }
    }

    /// <summary>Shows the current room after its download, in place of the earlier one that stood in for it.</summary>
    public void ShowCurrentArea()
    {
        if (Areas.AreaManager is { IsPlayableAreaLoaded: false, IsVisitingArea: false }
            && !app.Ui.Panels.Any(panel => panel is RoomOverlay))
            RoomPage?.ChangeBehindCover(Areas.ChangeArea);
    }

    /// <summary>If the room's introduction begins in the dark, plays the introduction before the player can see the room.</summary>
    private void TellDarkIntroduction()
    {
        var area = Areas.Save.CurrentAreaId;
        if (RoomPage is not { } page || app.Home.Screen is not { } screen) return;
        if (!Areas.AreaManager.IsPlayableAreaLoaded || !Areas.Save.ShouldTriggerIntroduction(area)) return;
        var beginsInTheDark = page.Dialogues.GetEntriesForAreaAndTask(area, task: 0) is [{ IsBlackBG: true }, ..];
        if (!beginsInTheDark) return;

        screen.MoveCanvasAnimation(clear: true);
        page.TellIntroduction(area, () => screen.MoveCanvasAnimation(clear: false));
    }

    private void OpenEpisodePopup(AreaId area)
    {
        app.Home.OpenPage(HomePage.Areas);
        EpisodeWanted.Raise(area);
    }

    private EpisodesAvailableInGame MakeEpisodes()
    {
        var page = new EpisodesAvailableInGame(app.Ui, this);
        EpisodesPage = page;
        page.Life.AtEnd(() =>
        {
            if (EpisodesPage == page) EpisodesPage = null;
        });
        return page;
    }

    // If the other mode's room is missing, an earlier one stands in. That is no failure.
    private void SwitchCharType() =>
        RoomPage?.ChangeBehindCover(done => Areas.SwitchMode(_ => done(Areas.AreaManager.Active?.Id.Mode == Areas.Save.CurrentMode)));

    /// <summary>Shows the chest of a finished room.</summary>
    private void ShowChest(Action then)
    {
        // Finishes the room if the player left before it was revealed.
        Areas.Episodes.FinishCurrentArea();
        if (Areas.Episodes.Pending is not { } area || RoomPage is not { } page) then();
        else Areas.AreaManager.Read(
            area, content => EpisodeCompleteController.WellDoneScreenAppear(app.Ui, Areas, area, content, page.Life, then));
    }
}
