using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>The cover between two scenes: the game's name on icing.</summary>
public sealed class LogoCover : SceneCover
{
    private readonly Stage stage;

    public LogoCover(Ui ui) : base(ui)
    {
        stage = ui.Stage;
        Add(new Sprite(ui.Art["shell/CoverBackdrop"]) { Size = Size, Pivot = default, IsStill = true });
        var logo = Add(ui.Picture("shell/Logo", 900));
        (logo.Place, logo.Scale, Opacity) = (Size / 2, 3, 0);
        logo.Shrink(1, FadeTime, AutoEase.QuadOut);
        FadeIn(FadeTime, AutoEase.QuadOut).Then(() => IsDown = true).Wait(0.3).Then(() => MayLift = true);
        stage.Sound("LoadingCurtainClose");
    }

    public override void Lift()
    {
        stage.Sound("LoadingCurtainOpen");
        base.Lift();
    }
}
