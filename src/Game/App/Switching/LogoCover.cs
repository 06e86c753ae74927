using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>The cover between two scenes: the game's name on icing, and on the way into a level a hint below it.</summary>
public sealed class LogoCover : SceneCover
{
    private const double LeastTime = 0.5;

    private readonly Stage stage;

    public LogoCover(Ui ui, LoadingHintBoard? hint = null) : base(ui)
    {
        stage = ui.Stage;
        Add(new Sprite(ui.Art["shell/CoverBackdrop"]) { Size = Size, Pivot = default, IsStill = true });
        if (hint is not null) Add(hint).Place = new(540, 1106);
        var commonLoadingLogo = Add(ui.Picture("shell/Logo", hint is null ? 900 : 700));
        commonLoadingLogo.Place = hint is null ? Size / 2 : new(540, 494);
        // Its pictures are made at the size at which it comes to rest.
        stage.Prepare(this);
        commonLoadingLogo.Scale = 3;
        Opacity = 0;
        commonLoadingLogo.Shrink(1, FadeTime, AutoEase.QuadOut);
        FadeIn(FadeTime, AutoEase.QuadOut).Then(() => IsDown = true)
            .Wait((hint is null ? LeastTime : LoadingHintBoard.Length) - FadeTime).Then(() => MayLift = true);
        stage.Sound("LoadingCurtainClose");
    }

    public override void Lift()
    {
        stage.Sound("LoadingCurtainOpen");
        base.Lift();
    }
}
