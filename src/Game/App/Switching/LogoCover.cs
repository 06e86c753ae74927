using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>The cover between two scenes. It shows the game's logo, and a hint before a level.</summary>
public sealed class LogoCover : SceneCover
{
    private const double MinSeconds = 0.5;

    private readonly Stage stage;

    public LogoCover(Ui ui, LoadingHintBoard? hint = null) : base(ui)
    {
        stage = ui.Stage;
        Add(new Sprite(ui.Art["shell/CoverBackdrop"]) { Size = Size, Pivot = TopLeft, IsStill = true });
        if (hint is not null) Add(hint).Place = new(540, 1106);
        var commonLoadingLogo = Add(ui.Picture("shell/Logo", hint is null ? 900 : 700));
        commonLoadingLogo.Place = hint is null ? Size / 2 : new(540, 494);
        // Draws the pictures at their final size, before the logo is scaled up.
        stage.Prepare(this);
        commonLoadingLogo.Scale = 3;
        Opacity = 0;
        commonLoadingLogo.Shrink(1, FadeTime, AutoEase.QuadOut);
        var minSeconds = hint is null ? MinSeconds : LoadingHintBoard.Seconds;
        FadeIn(FadeTime, AutoEase.QuadOut).Then(() => IsDown = true).Wait(minSeconds - FadeTime).Then(() => MayLift = true);
        stage.Sound("LoadingCurtainClose");
    }

    public override void Lift()
    {
        stage.Sound("LoadingCurtainOpen");
        base.Lift();
    }
}
