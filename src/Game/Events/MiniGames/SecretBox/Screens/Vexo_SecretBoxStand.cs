using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A cloche on its stand. The node's place is the stand's foot.</summary>
public sealed class Vexo_SecretBoxStand : Node
{
    public const double EntryTime = 0.5;
    public const double ExitTime = 0.3;
    public const double CloseTime = 0.2;

    /// <summary>The time until the glove holds the knob.</summary>
    public const double ReachTime = 0.28;

    /// <summary>The time for which every lid, whatever it hides, lifts a little and hesitates.</summary>
    public const double DoubtTime = 0.42;

    /// <summary>The place of the knob, measured from the foot. The lid hangs by its knob.</summary>
    private const float KnobY = -248;

    private const float PlateY = -150;

    private static readonly Colour colorForGray = Colour.Of("#2a0a3080");

    private static readonly Burst Fuse =
        RewardBursts.TrailParticale with { Rate = 34, Distance = 4, Speed = new(90, 320), Size = new(14, 34), IsLight = true };

    private static readonly Burst Smoke = new()
    {
        Pictures = ["effects/Smoke"],
        Count = 9,
        Life = new(0.6f, 1),
        Direction = new(10, 170),
        Speed = new(250, 600),
        Drag = 3,
        Size = new(80, 140),
        Growth = new(0.6f, 1.3f),
    };

    public BareButton myButton { get; }

    /// <summary>The place of the reward, in the coordinates of the stand's parent.</summary>
    public Vector2 RewardPlace => Place + new Vector2(0, PlateY);

    private readonly Ui ui;
    private readonly Vector2 startPositionTableStand;
    private readonly Sprite tableStandTransform;
    private readonly Sprite lid;
    private readonly Node rewardHolder;

    public Vexo_SecretBoxStand(Ui ui, int myIndex, Vector2 startPositionTableStand, Action<int> picked)
    {
        this.ui = ui;
        this.startPositionTableStand = startPositionTableStand;
        Place = startPositionTableStand;
        Clock = ui.Stage.Clocks.Real;
        tableStandTransform = Add(new Sprite(ui.Art["minigames/SecretStand"]) { Pivot = new(0.5f, 290 / 304f) });
        rewardHolder = this.Put(new Node(), 0, PlateY);
        lid = Add(new Sprite(ui.Art["minigames/SecretLid1"]) { Pivot = new(0.5f, 42 / 304f), Y = KnobY, Opacity = 0 });
        myButton = this.Put(new BareButton(ui.Art) { Name = $"Cloche {myIndex + 1}", Size = new(250, 300), IsEnabled = false }, 0, PlateY);
        myButton.Pressed += () => picked(myIndex);

        // From time to time, a closed lid wobbles.
        Begin().Wait(2.2 + myIndex * 0.53).Then(() =>
        {
            if (myButton.IsEnabled) lid.Begin().Wobble(3);
        }).Wait(1.5).Loop();
    }

    /// <summary>Drops a lid on the empty stand.</summary>
    /// <param name="step">The number of steps won, which decides the look of the lid.</param>
    public void PlayJumpInAnimation(int step, double delay = 0)
    {
        Empty();
        Place = startPositionTableStand;
        IsVisible = true;

        setSkin(step);
        lid.Place = new(0, KnobY - 420);
        lid.Turn = 0;
        lid.Opacity = 0;
        lid.Scale = 1;
        RemoveBlackShade();

        Grow(1, 0.3, AutoEase.BackOut).FadeIn(0.15);
        lid.Begin().Wait(delay).FadeIn(0.1).MoveTo(0, KnobY, 0.26, AutoEase.QuadIn).Then(OnLandingOnBase)
            .JumpTo(0, KnobY, 16, 0.16).Wobble(2, swing: 0.04);
    }

    /// <summary>The glove takes the lid by its knob, hesitates, and lifts it away. A bomb (coal in the code) blows the lid off.</summary>
    public void ShowMyGiftOpenAnimation(bool isCoalReward, Particles sparks)
    {
        Order = 1;
        var glove = lid.Add(new Sprite(ui.Art["minigames/SecretGlove"]) { Pivot = new(52 / 440f, 416 / 440f) });
        glove.Place = new(560, -420);
        glove.Opacity = 0;
        glove.MoveTo(128, 42, ReachTime, AutoEase.CubeOut).FadeIn(0.1);

        // A wobble has five swings.
        const double swing = DoubtTime / 5;
        var motion = lid.Begin().Wait(ReachTime).Then(() => ui.Stage.Sound("LidRattle")).MoveTo(0, KnobY - 16, swing)
            .Wobble(2.5f, swing)
            .Then(() =>
            {
                ui.Stage.Sound("SecretBoxOpen");
                if (!isCoalReward) return;
                ui.Stage.Sound("SecretBoxGloves");
                sparks.Play(Smoke, RewardPlace.X, RewardPlace.Y);
                Adopt(glove).Begin().MoveBy(420, -420, 0.2).FadeOut(0.2);
            });
        if (isCoalReward) motion.MoveTo(-160, KnobY - 900, 0.5).RotateTo(200, 0.5).FadeOut(0.5, AutoEase.QuadIn);
        else
        {
            motion.MoveTo(110, KnobY - 220, 0.3, AutoEase.BackOut).RotateTo(-16, 0.3)
                .Wait(0.3).MoveBy(360, -400, 0.3, AutoEase.QuadIn).FadeOut(0.3);
        }

        motion.Then(glove.Remove);
    }

    /// <summary>Lifts the darkened lid, to show a reward that the player has not picked.</summary>
    public void ShowWhatItHid(RewardDataType reward)
    {
        if (reward.SelectRewardType == RewardTypes.Coal) ShowCoal(136, isBurning: false);
        else rewardHolder.Add(new RewardCell(ui, reward, 140));
        rewardHolder.Opacity = 0.75f;
        lid.MoveTo(0, KnobY - 176, 0.3, AutoEase.BackOut);
    }

    public void ShowCoal(float size, bool isBurning)
    {
        if (isBurning)
        {
            var glow = rewardHolder.Add(ui.Picture("effects/GlowRed", size * 2.4f));
            glow.FadeTo(0.4f, 0.35).Then().FadeTo(0.9f, 0.35).Loop();
        }
        var bomb = rewardHolder.Put(ui.Picture("minigames/SecretBomb", size * 1.25f), 0, 62 - size * 0.58f);
        if (!isBurning) return;

        bomb.Begin().ScaleTo(1.04f, 0.97f, 0.18).Then().ScaleTo(0.98f, 1.03f, 0.18).Loop();
        var sparks = bomb.Add(new Particles(ui.Art, ui.Game.DiceFor("mini-game sparks").Split()));
        sparks.Life.Own(sparks.Start(Fuse, bomb.Width * 0.8f, bomb.Height * 0.12f));
    }

    /// <summary>Darkens the lid.</summary>
    public void FadeBlackShade() => lid.Begin().Change(0.15, t => lid.Tint = colorForGray.Fade((float)t));

    /// <summary>Closes the lid if it is still there, and makes it fly off.</summary>
    public void CloseGiftBoxAndJumpBack()
    {
        Order = 0;
        if (lid.Opacity > 0)
            lid.MoveTo(0, KnobY, CloseTime, AutoEase.QuadIn).Then(Empty).MoveBy(0, -420, ExitTime, AutoEase.BackIn)
                .FadeOut(ExitTime, AutoEase.CubeIn);
    }

    /// <summary>Moves the stand forward, where it stays until it gets its next lid.</summary>
    public void GrowBigParent(Vector2 place) => MoveTo(place.X, place.Y, 0.5, AutoEase.CubeInOut).Grow(1.2f, 0.5);

    /// <summary>Makes the whole stand shrink and fade away.</summary>
    public void PlayJumpOutAnimation() => Shrink(0.5f, ExitTime, AutoEase.BackIn).FadeOut(ExitTime, AutoEase.QuadIn).Then(() =>
    {
        IsVisible = false;
        Order = 0;
        Empty();
    });

    private static string GetMySpineSkin(int step)
    {
        // The lid changes after 5, 10, 15 and 20 steps. After 30, it is the first one again.
        var number = step >= 30 ? 1 : Math.Min(step / 5, 4) + 1;
        return $"minigames/SecretLid{number}";
    }

    private void OnLandingOnBase()
    {
        ui.Stage.Sound("LidLand");
        tableStandTransform.Begin().Squash();
    }

    private void Empty()
    {
        foreach (var child in rewardHolder.Children.ToList()) child.Remove();
        rewardHolder.Opacity = 1;
    }

    private void setSkin(int step) => lid.Picture = ui.Art[GetMySpineSkin(step)];

    private void RemoveBlackShade() => lid.Tint = Colour.None;
}
