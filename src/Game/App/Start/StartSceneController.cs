using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>The loading screen, behind which the first scene is made.</summary>
public sealed class StartSceneController : SceneCover
{
    private const double loadingTime = 1.2;

    public StartSceneController(Ui ui) : base(ui)
    {
        Add(new Sprite(ui.Art["shell/LoadingBakery"]) { Size = Size, Pivot = default, IsStill = true });
        Add(ui.Picture("shell/Logo", 1020)).Place = new(540, 290);
        Begin().Wait(0.1).Then(() => IsDown = true).Wait(loadingTime - 0.1).Then(() => MayLift = true);
    }

    /// <summary>Whoever is new goes into the first level. Everybody else comes home.</summary>
    public static void LoadNext(GameApp app)
    {
        app.Scene.Show(SceneKind.Loading);
        var isNew = app.Game.MyDB.CurrentLevel <= 1 && app.SceneController.Has(SceneKind.Play);
        app.SceneController.LoadFirst(isNew ? SceneKind.Play : SceneKind.Home, new StartSceneController(app.Ui));
    }
}
