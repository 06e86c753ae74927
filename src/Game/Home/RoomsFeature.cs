using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>Stars become a bakery: the rooms behind the home page, their tasks and their story.</summary>
public sealed class RoomsFeature : IFeature
{
    public InitializerManager Areas { get; private set; } = null!;

    public UserDataRefreshManager Refresh { get; private set; } = null!;

    /// <summary>Null while the player is not at home.</summary>
    public RoomPage? RoomPage { get; private set; }

    /// <summary>The player has asked for a room that is not here, and is looking at the page of episodes now.</summary>
    public Signal<AreaId> EpisodeWanted { get; private set; } = null!;

    /// <summary>Null until the player has opened it, after coming home.</summary>
    public EpisodesAvailableInGame? EpisodesPage { get; private set; }

    /// <summary>Null: rooms that are not here can't be fetched.</summary>
    public IEpisodeDownloads? Downloads { get; set; }

    /// <summary>Makes the strip of the friends who are in a room, counted from 0, which hides while nobody is.</summary>
    public Func<int, Node?>? FriendsInArea { get; set; }

    public ClipLibrary Clips => field ??= new(ClipReader.Read(app.Assets.Read("clips/rooms.json")), app.Game.Log);

    private GameApp app = null!;

    private bool IsEpisodeDue => Areas.Episodes.Pending is not null || Areas.TaskManager.IsCurrentAreaComplete;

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
        app.Home.onTabChanged.Listen(page => (page == HomePage.Areas ? EpisodesPage : null)?.TaskButtonClick(), app.Life);
        sockets.SceneWaits.Add(new(MyScenes.LevelScene, "the room", () => RoomPage?.IsAreaFullyInitialized ?? true, 5));
        app.SceneController.Arrived.Listen(_ => BeginInTheDark(), app.Life);
        sockets.HomeCorners.Add(_ => new TaskNotificationButtonHandler(app.Ui, Areas, () => ShowPanel()));
        sockets.HomeCorners.Add(_ => new CharacterIconDataSet(app.Ui, Areas, SwitchCharType));
        sockets.HomeSteps.Add(new HomeStep("EpisodeGift", () => IsEpisodeDue, CollectEpisode), HomeStepOrder.Gift);
        app.Doors.Lead(Door.Tasks, ShowPanel);
        sockets.SavePictures.Add((save, size) => new SavedRoom(app.Ui, Areas, save, size));
        RoomsTesting.PlugInto(app, this);
    }

    public RoomPage MakePage()
    {
        Areas.Reinitialize();
        var page = RoomPage = new(app, Areas, Clips);
        page.Life.AtEnd(() => RoomPage = RoomPage == page ? null : RoomPage);
        return page;
    }

    /// <summary>Opens the tasks of the current room, and goes there first if another is shown.</summary>
    public void ShowPanel(Action? closed = null)
    {
        var area = Areas.Save.CurrentAreaId;
        if (RoomPage is not { } page || app.Ui.Panels.Any(panel => panel is RoomOverlay)) closed?.Invoke();
        else if (IsEpisodeDue) CollectEpisode(() => closed?.Invoke());
        else if (!Areas.AreaManager.IsAreaAvailable(area))
        {
            OpenEpisodePopup(area);
            closed?.Invoke();
        }
        else if (Areas.AreaManager.IsPlayableAreaLoaded) Open(true);
        else page.BehindCover(Areas.ChangeArea, Open);

        void Open(bool isThere)
        {
            app.Home.OpenPage(HomePage.Home);
            if (isThere) new DecorationUIHandler(RoomPage!).OpenOverRoom(closed);
            else closed?.Invoke();
        }
    }

    /// <summary>What a press on an episode does: it leads to the room, and one that is finished is rebuilt once more.</summary>
    /// <returns>False, and nothing happens, for a room that is still locked or is not on this machine.</returns>
    public bool OpenEpisode(AreaId area)
    {
        var current = Areas.Save.GetCurrentAreaIdByMode(area.Mode);
        if (RoomPage is not { } page || area.Number > current.Number || !Areas.AreaManager.IsAreaAvailable(area)) return false;
        // While a mode's current room is on its way, the one that stands in for it is home, and no place to visit.
        var standsIn = Areas.AreaManager.IsValidAreaForType(current) && Areas.AreaManager.IsThisFallBackArea(area);
        if (area == Areas.Save.CurrentAreaId && Areas.AreaManager.IsPlayableAreaLoaded)
        {
            var block = app.Ui.Block("the way to the room", page.Life);
            page.Camera.SetDefaultCameraPosition(0.2, () =>
            {
                block.Release();
                app.Home.OpenPage(HomePage.Home);
            });
        }
        else page.BehindCover(done =>
        {
            app.Home.OpenPage(HomePage.Home);
            if (area == current) Areas.SwitchToMode(area.Mode, done);
            else if (standsIn) Areas.SwitchToMode(area.Mode, _ => done(Areas.AreaManager.IsAreaLoaded(area)));
            else Areas.VisitArea(area, done);
        }, isThere =>
        {
            if (isThere && area != current && !standsIn) RevealViewController.ShowRevealView(page);
        });
        return true;
    }

    /// <summary>The current room has arrived: it takes the place of the one that stood in for it.</summary>
    public void ShowCurrentArea()
    {
        if (Areas.AreaManager is { IsPlayableAreaLoaded: false, IsVisitingArea: false }
            && !app.Ui.Panels.Any(panel => panel is RoomOverlay))
            RoomPage?.BehindCover(Areas.ChangeArea);
    }

    /// <summary>A room whose introduction begins in the dark is not seen before that has been told.</summary>
    private void BeginInTheDark()
    {
        var area = Areas.Save.CurrentAreaId;
        if (RoomPage is not { } page || app.Home.Screen is not { } screen || !Areas.AreaManager.IsPlayableAreaLoaded
            || !Areas.Save.ShouldTriggerIntroduction(area)
            || page.Dialogues.GetEntriesForAreaAndTask(area, 0) is not [{ IsBlackBG: true }, ..]) return;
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
        var page = EpisodesPage = new(app.Ui, this);
        page.Life.AtEnd(() => EpisodesPage = EpisodesPage == page ? null : EpisodesPage);
        return page;
    }

    // Where the other mode's room is not there, an earlier one stands in: that is no failure.
    private void SwitchCharType() =>
        RoomPage?.BehindCover(done => Areas.SwitchMode(_ => done(Areas.AreaManager.Active?.Id.Mode == Areas.Save.CurrentMode)));

    /// <summary>The game was closed between a room's last task and its chest.</summary>
    private void CollectEpisode(Action then)
    {
        Areas.Episodes.FinishCurrentArea();
        if (Areas.Episodes.Pending is not { } area || RoomPage is not { } page) then();
        else Areas.AreaManager.Read(
            area, content => EpisodeCompleteController.WellDoneScreenAppear(app.Ui, Areas, area, content, page.Life, then));
    }
}
