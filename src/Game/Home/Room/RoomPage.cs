using Dornapel.Game.App;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>The middle page of the home: the room that is loaded, under its camera. It is made anew for every homecoming.</summary>
public sealed class RoomPage : Node
{
    private const double CoverTime = 0.5;
    private const double LongestLoad = 5;

    public GameApp App { get; }
    public InitializerManager Areas { get; }
    public Shows Shows { get; } = new();
    public Camera2D Camera { get; }
    public DialogueManager Dialogues { get; }

    /// <summary>Null while none could be loaded. Whatever shows something over it belongs to its life.</summary>
    public AreaDecorationObjectsManager? CurrentAreaDecorationObjectsManager { get; private set; }

    /// <summary>The room is loaded, and all its pictures are made.</summary>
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
        Pivot = default;
        Clock = stage.Clocks.Real;
        Camera = new(Shows);
        Add(new RoomHandle(Camera) { Clips = true }).Add(Camera);
        Dialogues = new(Clock, Life, app.Game.Log);
        Dialogues.OnDialogueStart.Listen(Speak, Life);
        Dialogues.OnDialogueCompleted.Listen(() => CurrentAreaDecorationObjectsManager?.CharacterDecorationObject.FadeIn(), Life);
        areas.OnModeChanged.Listen(_ => SetupAreaDecorationObjectsManager(), Life);
        SetupAreaDecorationObjectsManager();
    }

    /// <summary>Hides a change of rooms behind the logo, for as long as it takes.</summary>
    /// <param name="change">Is given what to call when the room is loaded, or has failed to.</param>
    /// <param name="then">Hears, as the cover lifts, whether the room that was asked for is there.</param>
    public void BehindCover(Action<Action<bool>> change, Action<bool>? then = null)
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
            bool? isShown = null;
            var latest = Clock.Now + LongestLoad;
            change(answer => isShown = answer);
            yield return Wait.Until(() => (isShown is not null && IsAreaFullyInitialized) || Clock.Now >= latest);
            isCovered = false;
            covering.End();
            if (isShown != true) App.Ui.Toast("Rooms/NotLoaded");
            then?.Invoke(isShown == true);
        }
    }

    /// <summary>Tells the player how it all began in this room, and remembers that.</summary>
    public void TellIntroduction(AreaId area, Action then) => Dialogues.StartDialogue(area, 0, () =>
    {
        Areas.Save.EnsureAreaExists(area).MarkIntroductionShown(area.Number);
        Areas.Save.SaveArea(area);
        then();
    });

    // Whoever speaks in front can't also stand in the room.
    private void Speak()
    {
        CurrentAreaDecorationObjectsManager?.CharacterDecorationObject.FadeOut();
        App.Ui.Open(new DialogueUI(App.Ui, Dialogues), CurrentAreaDecorationObjectsManager?.Life);
    }

    private void SetupAreaDecorationObjectsManager()
    {
        var before = CurrentAreaDecorationObjectsManager;
        if (Areas.AreaManager.Active is not { } content || content == before?.Content) return;
        Dialogues.RemoveDialogueAsset(before?.Content.Story);
        before?.Remove();
        Camera.UpdateDefaultCameraPosition(content.Layout);
        var room = CurrentAreaDecorationObjectsManager = new(App.Ui.Stage, content) { Shows = Shows, Animations = clips };
        Camera.Add(room).InitializeObjectStates(Areas.Save.GetAreaData(content.Id));
        Dialogues.AddDialogueAsset(content.Story);
        App.Game.Log.Debug($"Initialized {room.AreaDecorationObjects.Count} decoration objects for area {content.Id.Number}");
    }
}
