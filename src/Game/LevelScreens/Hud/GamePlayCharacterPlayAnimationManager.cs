using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Play;
using Dornapel.Platform.Art;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The baker behind her shelf. She breathes, claps at great moves, worries at the last moves, and cheers at the end.</summary>
public sealed class GamePlayCharacterPlayAnimationManager : Sprite
{
    private const float Side = 420;

    /// <summary>The upper edge of her shelf, and the top of the highest board.</summary>
    public const float ShelfTop = 422;

    /// <summary>
    /// The height of her jumps. Her picture reaches a little further below the shelf's edge, so that its end never shows.
    /// </summary>
    private const float Hop = 22;
    private const double ClapSeconds = 1.6;
    private const double BlinkSeconds = 0.12;

    /// <summary>She claps when one move makes this many matches.</summary>
    private const int MatchesToClap = 4;

    /// <summary>The area in which she can be seen, between the goals and the moves.</summary>
    public static Hole Sight => new(338, 0, Stage.Width - 2 * 338, ShelfTop);

    /// <summary>
    /// Her mood. A win comes first, then her worry about the last moves, and then her applause. Once moves are added during the level, she
    /// worries no more.
    /// </summary>
    public AnimationState currentPlayAnimation => play.Level.State == BoardStateEnum.Complete ? AnimationState.Clap
        : play.Moves is { AreFewMovesLeft: true, ShowFiveMove: true } ? AnimationState.Sad
        : clapEnds is { IsWaiting: true } ? AnimationState.Excellent
        : AnimationState.Idle;

    private readonly MyCandyLevelMaster play;
    private readonly Picture idle;
    private readonly Picture blink;
    private readonly Picture clap;
    private readonly Picture worried;
    private readonly Picture cheer;
    private Moment? clapEnds;
    private bool isBlinking;
    private int matches;

    public GamePlayCharacterPlayAnimationManager(Stage stage, MyCandyLevelMaster play) : base(stage.Gallery["characters/ChefIdle"])
    {
        this.play = play;
        idle = Face("Idle");
        blink = Face("Blink");
        clap = Face("Clap");
        worried = Face("Worried");
        cheer = Face("Cheer");
        Clock = stage.Clocks.Real;
        Size = new(Side);
        Pivot = new(0.5f, 1);
        Place = new(Stage.Width / 2, ShelfTop + Hop + 4);
        Begin().ScaleTo(0.99f, 1.02f, 1.4, AutoEase.SineInOut).Then().ScaleTo(1, 1, 1.6, AutoEase.SineInOut).Loop();
        play.Moves.Changed += OnMovesChanged;
        play.State.StepChanged += Show;
        play.Level.Events.PowerUpCreated += Clap;
        play.Level.Events.PowerUpUsed += Clap;
        play.Level.Events.Matched += CountMatch;
        Life.AtEnd(() =>
        {
            play.Moves.Changed -= OnMovesChanged;
            play.State.StepChanged -= Show;
            play.Level.Events.PowerUpCreated -= Clap;
            play.Level.Events.PowerUpUsed -= Clap;
            play.Level.Events.Matched -= CountMatch;
        });
        Clock.Run(Blink(), Life);
        Show();

        Picture Face(string mood) => stage.Gallery[$"characters/Chef{mood}"];
    }

    public enum AnimationState
    {
        /// <summary>She cheers at a win.</summary>
        Clap = 1,

        /// <summary>She claps at a great move.</summary>
        Excellent = 2,

        /// <summary>She worries about the last moves.</summary>
        Sad = 3,

        Idle = 4,
    }

    private IEnumerable<Wait> Blink()
    {
        var dice = new Dice(seed: 1);
        while (true)
        {
            isBlinking = false;
            Show();
            yield return Wait.Seconds(2 + 3 * dice.Next());
            isBlinking = true;
            Show();
            yield return Wait.Seconds(BlinkSeconds);
        }
    }

    private void Show(PlayStep _) => Show();

    /// <summary>Restarts the count of matches when the number of moves changes.</summary>
    private void OnMovesChanged()
    {
        matches = 0;
        Show();
    }

    private void CountMatch(DropItemType _)
    {
        matches++;
        if (matches == MatchesToClap) ExcellentGameplayAnimationPlay();
    }

    private void Clap(DropItemType _) => ExcellentGameplayAnimationPlay();

    private void Clap(PowerUpUse _) => ExcellentGameplayAnimationPlay();

    private void ExcellentGameplayAnimationPlay()
    {
        // She jumps for joy, unless she worries or is still clapping.
        if (currentPlayAnimation == AnimationState.Sad || clapEnds is { IsWaiting: true }) return;
        Begin().JumpTo(X, Y, Hop, 0.5, hops: 2);
        clapEnds = Clock.After(ClapSeconds, Show, Life);
        Show();
    }

    private void Show() => Picture = currentPlayAnimation switch
    {
        AnimationState.Clap => cheer,
        AnimationState.Sad => worried,
        AnimationState.Excellent => clap,
        _ => isBlinking ? blink : idle,
    };

    protected override void Paint(Painter painter)
    {
        // Prepares all faces, so that none appears late.
        foreach (var face in (ReadOnlySpan<Picture>)[idle, blink, clap, worried, cheer]) painter.Prepare(face, Side, Side);
        base.Paint(painter);
    }
}
