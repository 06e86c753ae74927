using Dornapel.Game.App;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>The middle page of the home, with the loaded room under its camera. Each return to the home makes a new page.</summary>
public sealed class RoomPage : Node
{
    private const double CoverTime = 0.5;
    private const double MaxLoadTime = 5;

    public GameApp App { get; }
    public InitializerManager Areas { get; }
    public SkippableMotions SkippableMotions { get; } = new();
    public Camera2D Camera { get; }
    public DialogueManager Dialogues { get; }

    /// <summary>Null if no room could be loaded. Panels over the room close when its life ends.</summary>
    public AreaDecorationObjectsManager? CurrentAreaDecorationObjectsManager { get; private set; }

    /// <summary>Whether the room is loaded and all its pictures are ready.</summary>
    public bool IsAreaFullyInitialized => !Areas.AreaManager.IsLoading && App.Ui.Stage.Prepare(Camera);

    private readonly ClipLibrary clips;
    private bool isCovered;

    public RoomPage(GameApp app, InitializerManager areas, ClipLibrary clips)
    {
        var stage = app.Ui.Stage;
        App = app;
        Areas = areas;
        this.clips = clips;
        Size = stage.Root.Size;
        Pivot = TopLeft;
        Clock = stage.Clocks.Real;
        Camera = new(SkippableMotions);
        Add(new RoomScroller(Camera) { HidesOverflow = true }).Add(Camera);
        Dialogues = new(Clock, Life, app.Game.Log);
        Dialogues.OnDialogueStart.Listen(ShowDialogue, Life);
        Dialogues.OnDialogueCompleted.Listen(() => CurrentAreaDecorationObjectsManager?.CharacterDecorationObject.FadeIn(), Life);
        areas.OnModeChanged.Listen(_ => SetupAreaDecorationObjectsManager(), Life);
        SetupAreaDecorationObjectsManager();
    }

    /// <summary>Changes the room while the logo covers the screen.</summary>
    /// <param name="change">Starts the change, and reports through its argument whether the requested room was loaded.</param>
    /// <param name="then">Called when the cover lifts, with true if the requested room was loaded.</param>
    public void ChangeBehindCover(Action<Action<bool>> change, Action<bool>? then = null)
    {
        if (isCovered) return;
        isCovered = true;
        var covering = new Life(Life);
        App.Ui.Block("the room changes", covering);
        App.SceneController.ShowLoadingForAreaLoad();
        App.Ui.CoverLayer.Children.OfType<LogoCover>().LastOrDefault()?.Add(new LoadingCharacterImageSet(App.Ui, Areas));
        covering.AtEnd(App.SceneController.HideLoadingForArea);
        Clock.Run(Steps(), Life);

        IEnumerable<Wait> Steps()
        {
            yield return Wait.Seconds(CoverTime);
            bool? loadResult = null;
            var deadline = Clock.Now + MaxLoadTime;
            change(result => loadResult = result);
            yield return Wait.Until(() => (loadResult is not null && IsAreaFullyInitialized) || Clock.Now >= deadline);
            isCovered = false;
            covering.End();
            var isLoaded = loadResult ?? false;
            if (!isLoaded) App.Ui.Toast("Rooms/NotLoaded");
            then?.Invoke(isLoaded);
        }
    }

    /// <summary>Tells the introduction of a room, and stores that it was told.</summary>
    public void TellIntroduction(AreaId area, Action then) => Dialogues.StartDialogue(area, task: 0, () =>
    {
        Areas.Save.EnsureAreaExists(area).MarkIntroductionShown(area.Number);
        Areas.Save.SaveArea(area);
        then();
    });

    // The speaker appears in front, and can't stand in the room as well.
    private void ShowDialogue()
    {
        CurrentAreaDecorationObjectsManager?.CharacterDecorationObject.FadeOut();
        App.Ui.Open(new DialogueUI(App.Ui, Dialogues), CurrentAreaDecorationObjectsManager?.Life);
    }

    /// <summary>Replaces the room on the page, if another one has been loaded.</summary>
    private void SetupAreaDecorationObjectsManager()
    {
        var oldRoom = CurrentAreaDecorationObjectsManager;
        if (Areas.AreaManager.Active is not { } content || content == oldRoom?.Content) return;
        Dialogues.RemoveDialogueAsset(oldRoom?.Content.Story);
        oldRoom?.Remove();
        Camera.UpdateDefaultCameraPosition(content.Layout);
        var room = new AreaDecorationObjectsManager(App.Ui.Stage, content)
        {
            SkippableMotions = SkippableMotions,
            Animations = clips,
        };
        CurrentAreaDecorationObjectsManager = room;
        Camera.Add(room).InitializeObjectStates(Areas.Save.GetAreaData(content.Id));
        Dialogues.AddDialogueAsset(content.Story);
        App.Game.Log.Debug($"Initialized {room.AreaDecorationObjects.Count} decoration objects for area {content.Id.Number}");
    }
}
