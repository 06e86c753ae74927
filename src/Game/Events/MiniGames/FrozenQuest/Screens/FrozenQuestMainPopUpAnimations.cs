/*
 * Owns the figures on the lake and moves them: a leap to the next floe, and the fall of those who
 * miss it. Both animations are sequences of waits that the page runs step by step, while the
 * motions they start carry on between the waits. They pick figures by their index in the list, so
 * the page calls ResetAnimationPositionsOfPlayer before each animation, and again when it ends or
 * is skipped.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The figures on the lake, and their leaps.</summary>
public sealed class FrozenQuestMainPopUpAnimations(FrozenQuestController screens, FrozenQuestMainPopupUI frozenQuestMainPopupUI) : Node
{
    private const int Survivors = 7;
    private const int numberOfPlayersToThrowOut = 3;
    private const double firstTranslateAnimationDelay = 0.3;
    private const double twoTranslateAnimationDelay = 0.1;
    private const double throwOutDelay = 0.1;
    private const double textAnimationUpTime = 0.12;
    private const double playersCountAnimationTime = 0.5;
    /// <summary>
    /// The pause before a leap and the flight together. Waiting this long after the last figure has
    /// set off lets it land before the next step.
    /// </summary>
    private const double LeapSeconds = FrozenQuestPlayerUI.animationDelay + FrozenQuestPlayerUI.translateAnimationTime;
    private const float jumpPower = 190;

    private static readonly Burst throwParticleSystem = RewardBursts.SplashParticale with
    {
        Pictures = ["effects/CrumbYellow", "effects/Bubble", "effects/IceShard"],
        Count = 10,
        Direction = new(50, 130),
        Speed = new(380, 700),
        Drag = 1,
        Gravity = 1800,
        Size = new(18, 34),
    };

    public IReadOnlyList<FrozenQuestPlayerUI> frozenQuestPlayerUIs => figures;

    private Ui Ui => screens.Ui;

    /// <summary>
    /// The order matters: 0 is the player, 1 to 6 are the other survivors, and 7 to 9 are those
    /// about to fall, who are there only during a leap.
    /// </summary>
    private readonly List<FrozenQuestPlayerUI> figures = [];

    /// <summary>Ends all motions, and puts the remaining players on a checkpoint.</summary>
    public void ResetAnimationPositionsOfPlayer(int checkpoint, bool isPlayerOut)
    {
        figures.ForEach(figure => figure.Remove());
        figures.Clear();
        // With the player out, the loop starts at 1, so place 0 stays empty and six figures
        // remain. Index 0 is then another player's figure, so no animation may start from that
        // state.
        for (var i = isPlayerOut ? 1 : 0; i < Survivors; i++) AddFigure(face: i, place: i, checkpoint);
    }

    public IEnumerable<Wait> OnPlayerPlayerTraslateToNextCheckpointAnimation(int from, int to)
    {
        var lastReachedCheckpoint = frozenQuestMainPopupUI.Checkpoint(from);
        var currentReachedCheckpoint = frozenQuestMainPopupUI.Checkpoint(to);
        for (var j = 0; j < numberOfPlayersToThrowOut; j++)
        {
            // Different players fall at each leap, so they have faces of their own.
            var face = Survivors + from * numberOfPlayersToThrowOut + j;
            // In a leap from floe 2, these are faces 13, 14 and 15, at places 7 to 9 of the floe
            // they all leave.
            AddFigure(face, place: Survivors + j, from);
        }

        yield return Wait.Seconds(1);
        for (var i = 0; i < Survivors; i++)
        {
            // The longer pause follows the player's own leap.
            yield return Wait.Seconds(i == 1 ? firstTranslateAnimationDelay : twoTranslateAnimationDelay);
            // Counted from the start of this loop, the player leaps at 0.1 seconds, the second
            // figure at 0.4 and the seventh at 0.9.
            figures[i].Jump(currentReachedCheckpoint.PlayerPosition(i), jumpPower, () =>
            {
                frozenQuestMainPopupUI.Dip(to);
                Ui.Stage.Sound("FrozenLand");
            });
        }

        yield return Wait.Seconds(LeapSeconds + throwOutDelay);
        for (var j = 0; j < numberOfPlayersToThrowOut; j++)
        {
            // Each pause is longer than the one before.
            yield return Wait.Seconds(j * twoTranslateAnimationDelay);
            // The three set off 0, 0.1 and 0.3 seconds after the wait above, and aim beside the
            // floe that the others have reached.
            ThrowOut(figures[Survivors + j], currentReachedCheckpoint.ThrowOutPosition(lastReachedCheckpoint, j));
        }

        yield return Wait.Seconds(LeapSeconds + 0.2);

        Ui.Stage.Sound("CrowdCheer");
        var levels = frozenQuestMainPopupUI.currentLevelsText;
        // The text swaps its number while it is at its largest: it grows for 0.12 seconds, holds
        // for 0.25, changes, and holds again before it bounces back.
        var levelsMotion = levels.Grow(1.4f, textAnimationUpTime).Wait(0.25).Then(() => frozenQuestMainPopupUI.ShowLevels(to)).Wait(0.25);
        var levelsSeconds = BounceBack(levelsMotion, levels);
        yield return Wait.Seconds(levelsSeconds);

        var before = screens.Quest.GetTotalPlayersLeft(from);
        var after = screens.Quest.GetTotalPlayersLeft(to);
        // The counting is a motion of a figure, so that a skip ends it.
        figures[0].Begin().Wait(textAnimationUpTime)
            .Change(playersCountAnimationTime,
                t => frozenQuestMainPopupUI.ShowPlayers((int)(before + t * (after - before))), AutoEase.Linear);
        var players = frozenQuestMainPopupUI.currentPlayersText;
        // The hold outlasts the counting: the text is grown at 0.12 seconds, the count ends at
        // 0.62, and the bounce begins at 1.12.
        var playersMotion = players.Grow(1.3f, textAnimationUpTime).Wait(playersCountAnimationTime + 0.5);
        var playersSeconds = BounceBack(playersMotion, players);
        yield return Wait.Seconds(playersSeconds + 1);
    }

    public IEnumerable<Wait> OnPlayPlayerLoseEventAnimation(int currentReachedLevel)
    {
        yield return Wait.Seconds(1);
        var lastReachedCheckpoint = frozenQuestMainPopupUI.Checkpoint(currentReachedLevel);
        // A fall from the last floe has no next floe to miss, so the step is held at the target.
        var missedCheckpoint = frozenQuestMainPopupUI.Checkpoint(Math.Min(currentReachedLevel + 1, screens.Quest.Target));
        // Index 0 is the player only after a reset with the player still in.
        ThrowOut(figures[0], missedCheckpoint.ThrowOutPosition(lastReachedCheckpoint, number: 0));
        yield return Wait.Seconds(LeapSeconds);
        Ui.Stage.Sound("CrowdSigh");
        yield return Wait.Seconds(0.2);
    }

    private void AddFigure(int face, int place, int checkpoint)
    {
        var figure = Add(screens.Figure(face, face == 0 ? 0.92f : 0.7f));
        figure.StandAt(frozenQuestMainPopupUI.Checkpoint(checkpoint).PlayerPosition(place));
        figure.Sway(place);
        figures.Add(figure);
    }

    private void ThrowOut(FrozenQuestPlayerUI figure, Vector2 to)
    {
        // Shrinking and turning share the pause and flight time of the leap, so the figure is gone
        // just as the splash appears. The side of the target decides which way it turns.
        figure.Begin().Wait(FrozenQuestPlayerUI.animationDelay)
            .Shrink(0, FrozenQuestPlayerUI.translateAnimationTime, AutoEase.ExpoIn)
            .RotateTo(to.X < figure.X ? 50 : -50, FrozenQuestPlayerUI.translateAnimationTime, AutoEase.QuadIn);
        figure.Jump(to, jumpPower * 0.7f, () =>
        {
            // The figure is only hidden and stays in the list. The count falls from 7 to 6 when
            // the page resets the figures at the end.
            figure.IsVisible = false;
            var splash = Add(new Sprite(Ui.Art["minigames/FrozenSplash"]) { Place = to, Pivot = new(0.5f, 0.81f) });
            // The splash takes the fallen figure's place in the order, pops up from almost flat,
            // then spreads, fades and removes itself.
            splash.Order = figure.Order;
            splash.Stretch = new(0.5f, 0.1f);
            splash.Grow(1, 0.2, AutoEase.BackOut).Wait(0.1).ScaleTo(1.2f, 0.2f, 0.28, AutoEase.QuadIn).FadeOut(0.28).Then(splash.Remove);
            frozenQuestMainPopupUI.Sparks.Play(throwParticleSystem, to.X, to.Y);
            Ui.Stage.Sound("FrozenSplash");
        });
    }

    /// <summary>Lets a growing text bounce back to its size, with sparks.</summary>
    /// <returns>The length of the whole motion, in seconds.</returns>
    private double BounceBack(NodeMotion motion, Label text) => motion.GrowThrough([(0.85f, 0.1), (1.08f, 0.07)])
        .Then(() => Ui.ItemMover.PlayHitParticle(text.ToSurface(text.Size / 2))).Grow(1, 0.06).Length;
}
