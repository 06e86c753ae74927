/*
 * Plays a short timeline in which two slabs slide in, the whisks clash and everything leaves
 * again, after which the popup closes. Pose draws the picture for a given moment, and Play moves
 * that moment from where it stands to the end. The opening animation starts Play at normal speed,
 * and a press on the full-size touch area restarts it from the same moment at double speed. The
 * scores are those of the duel passed in and aren't refreshed.
 */
using System.Numerics;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The introduction to a level that is played during a duel: both chefs cross their whisks. A press doubles its speed.</summary>
public sealed class Vexo_ChefBattle_GamePlayStartPanel : Popup
{
    // The times of the animation, in seconds.
    private const double ClashAt = 0.5;
    private const double LeaveAt = 1.8;
    private const double Length = 2.1;

    private readonly Node[] slabs;
    private readonly Ribbon ribbon;
    private readonly CrossedWhisks whisks;
    private Motion? playing;
    /// <summary>
    /// The moment that was posed last. Play resumes from it, and Pose compares it with the new
    /// moment to notice the clash.
    /// </summary>
    private double time;

    public Vexo_ChefBattle_GamePlayStartPanel(ChefBattleFeature battle, Duel duel) : base(battle.Community.Ui)
    {
        Name = "Versus";
        FadeSeconds = 0.1;
        InputDelay = 0;
        BlackBG.Colour = Colour.Of("#2a0a30d0");

        slabs = [Slab(battle.Community, duel.Player, side: -1), Slab(battle.Community, duel.Opponent, side: 1)];
        ribbon = Body.Add(new Ribbon(Ui, battle.Shown.Title, Theme.Gold) { Place = new(Stage.Width / 2, 220) });
        whisks = Body.Add(new CrossedWhisks(Ui) { Place = new(Stage.Width / 2, 1000) });
        var rays = whisks.Add(new Sprite(Ui.Art["effects/Sunburst"]) { Size = new(900), Order = -2, Opacity = 0.4f });
        // This turn is a motion of its own, so a press doesn't speed it up.
        rays.Begin().RotateTo(-40, Length, AutoEase.Linear);

        Add(new TouchAreaDetector { Name = "Faster", Size = Size, Pivot = TopLeft, IsMain = true }).Pressed += OnTryClose;
        Pose(0);
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        // A press may already have started the animation. Starting it again here would drop it
        // back to normal speed.
        if (playing is null) Play(speed: 1);
    }

    protected override void OnTryClose() => Play(speed: 2);

    private void Play(double speed)
    {
        // Copied because Pose changes the field while the motion runs. A press at 0.6 leaves 1.5
        // seconds of timeline, which then take 0.75 seconds. Further presses keep double speed,
        // since the speed is passed in and not multiplied.
        var from = time;
        playing?.Stop();
        playing = Begin().Change((Length - from) / speed, t => Pose(from + (Length - from) * t), AutoEase.Linear).Then(Close);
    }

    // The poses depend only on the animation's time, so that its speed can change at any moment.
    private void Pose(double now)
    {
        // True only for the step that crosses 0.5, so the sparks, shake and sound come once, even
        // if no step lands exactly on that moment. The field must be updated after this check.
        if (time < ClashAt && now >= ClashAt)
        {
            whisks.Spark();
            Body.Begin().Shake(14, 0.25);
            Stage.Sound("HammerReachUpperBar");
        }

        time = now;
        var presence = 1 - Part(LeaveAt, Length, AutoEase.QuadIn);
        // 1 is a full stage width from the centre and 0 is the centre. The slabs arrive within
        // 0.35 seconds, and from 1.8 on the falling presence sends them back to the sides they
        // came from.
        var distance = 1 - Part(0, 0.35, AutoEase.CubeOut) * presence;
        slabs[0].X = Stage.Width * (0.5f - distance);
        slabs[1].X = Stage.Width * (0.5f + distance);
        ribbon.Scale = Part(0.1, 0.4, AutoEase.BackOut) * presence;
        whisks.Scale = 1.15f * Part(0.15, 0.3, AutoEase.QuadOut) * presence;
        whisks.Pose(apart: 1 - Part(0.35, ClashAt, AutoEase.QuadIn), letters: Part(ClashAt, ClashAt + 0.3, AutoEase.BackOut));

        // The progress of a part of the animation, from 0 to 1.
        float Part(double from, double to, Easer ease) => (float)ease(Math.Clamp((now - from) / (to - from), 0, 1));
    }

    /// <param name="side">-1 for the player's side, 1 for the opponent's.</param>
    private Sprite Slab(Community community, IBotData duellist, int side)
    {
        var theme = side < 0 ? Theme.Blue : Theme.Red;
        var slab = Body.Add(Ui.Picture($"races/BattleSlab{theme.Name}"));
        // The player's slab lies at y = 600 and the opponent's at 1400. X is left to Pose.
        slab.Y = 1000 + side * 400;

        var face = slab.Add(community.FaceOf(duellist, isPlayer: side < 0, 310));
        face.Place = new(540 + side * 325, 260 - side * 20);
        face.Turn = 5;

        var name = slab.Add(Ui.Heading(community.NameOf(duellist), 84, theme));
        name.Place = new(540 - side * 230, 195 + side * 35);
        name.SingleLineWidth = 480;

        var points = slab.Add(Ui.Heading($"{duellist.Gain}", 150, theme));
        points.Place = name.Place + new Vector2(0, 130);
        points.Colour = Ink.Gold;
        return slab;
    }
}
