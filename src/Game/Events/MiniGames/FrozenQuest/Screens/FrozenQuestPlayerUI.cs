using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A penguin with a player's face, placed by its feet. Figures further down stand in front.</summary>
public sealed class FrozenQuestPlayerUI : Node
{
    public const float FaceSize = 104;

    /// <summary>The time for which a figure crouches before it takes off.</summary>
    public const double animationDelay = 0.14;

    public const double translateAnimationTime = 0.55;

    /// <summary>Puts a leaping figure in front of all that stand.</summary>
    private const int OrderInTheAir = 5000;

    private readonly Ui ui;
    private readonly Node MainTransform;
    private readonly Sprite body;
    private readonly string picture;

    public FrozenQuestPlayerUI(Ui ui, Node playerProfile, bool isSelf)
    {
        this.ui = ui;
        picture = isSelf ? "minigames/FrozenFigureOwn" : "minigames/FrozenFigure";
        Clock = ui.Stage.Clocks.Real;
        MainTransform = Add(new Node { Size = new(160, 200), Pivot = new(0.5f, 0.94f) });
        body = MainTransform.Put(ui.Picture(picture), 80, 100);
        MainTransform.Put(playerProfile, 80, 58);
    }

    public void StandAt(Vector2 place)
    {
        Place = place;
        Order = (int)place.Y;
    }

    /// <summary>Crouches, leaps and lands.</summary>
    public void Jump(Vector2 to, float height, Action landed)
    {
        const double stretchTime = 0.12;
        var isFacingLeft = to.X < X;
        SetScale(isFacingLeft ? -1 : 1);
        MainTransform.Begin().ScaleTo(1.15f, 0.78f, animationDelay).Then().ScaleTo(0.92f, 1.1f, stretchTime).Then()
            .Grow(1, translateAnimationTime - stretchTime).Squash();
        Begin().Wait(animationDelay).Then(() =>
        {
            Order += OrderInTheAir;
            Pose(isJumping: true);
            ui.Stage.Sound("FrozenHop");
        }).JumpTo(to.X, to.Y, height, translateAnimationTime).Then(() =>
        {
            Pose(isJumping: false);
            StandAt(to);
            landed();
        });
    }

    /// <summary>Shifts from one foot to the other. The figure's number only varies the pace.</summary>
    public void Sway(int number)
    {
        var seconds = 0.8 + (number * 0.13) % 0.5;
        MainTransform.Begin().RotateTo(2.5f, seconds, AutoEase.SineInOut).Then().RotateTo(-2.5f, seconds, AutoEase.SineInOut).Loop();
    }

    public void KeepHopping() => MainTransform.Begin().Wait(0.25).Then(() => Pose(isJumping: true))
        .JumpTo(x: 0, y: 0, height: 36, seconds: 0.45).Then(() => Pose(isJumping: false)).Squash().Loop();

    private void Pose(bool isJumping) => body.Picture = ui.Art[isJumping ? picture + "Jump" : picture];

    /// <param name="scale">-1 to face left, 1 to face right.</param>
    private void SetScale(float scale) => body.Stretch = new(scale, 1);
}
