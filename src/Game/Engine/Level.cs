using System.Runtime.CompilerServices;
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Engine;

/// <summary>
/// One play of a level, and everything that belongs to it. It runs without a screen. A screen draws the board, <see cref="Leaving"/>
/// and <see cref="Effects"/>.
/// </summary>
public sealed class Level : IDisposable
{
    public Clock Clock { get; }

    /// <summary>The dice of the rules. Animations have dice of their own.</summary>
    public Dice Dice { get; }

    public Life Life { get; } = new();

    public Log Log { get; }

    public ClipLibrary Clips { get; }

    public MyBoardManager Board { get; }

    public DropCandyItemSetModel DropSet { get; }

    public BoardEvents Events { get; } = new();

    public BoardAnimationTrackMaster Running { get; }

    public bool IsAtRest => !Running.IsAnyPlaying;

    /// <summary>Held by rules that wait for the board to rest before they respond to the last move.</summary>
    public Holds Waiting { get; }

    /// <summary>Whether the board is at rest and nothing more will happen because of the last move.</summary>
    public bool IsSettled => IsAtRest && !Waiting.Any;

    /// <summary>While there is a hold, the player can't make a move.</summary>
    public Holds InputLocks { get; }

    /// <summary>Whether the board is complete and play has started.</summary>
    public bool HasStarted { get; private set; }

    public BoardStateEnum State => end ?? (InputLocks.Any ? BoardStateEnum.Lock : BoardStateEnum.Unlocked);

    public bool IsUserInterActionLocked => State != BoardStateEnum.Unlocked;

    /// <summary>Whether the level is won or lost. A lost play can continue with more moves.</summary>
    public bool IsOver => end is not null;

    /// <summary>How much easier or harder this play is than the level was designed.</summary>
    public LevelDifficultyAdjustment Difficulty { get; init; }

    public IReadOnlyList<LeavingItem> Leaving => leaving;

    public IReadOnlyList<Effect> Effects => effects;

    public Match3LimitItemModel Limits { get; }

    public TriggeringCandyHelpers Hits { get; }

    public DropCandyItemContainerController Containers { get; }

    public DropCandyItemManager Drops { get; }

    public BoardCandyObstacleItemHandler Obstacles { get; }

    public SquareGroupBlockManager Blocks { get; }

    public Match3BoardTemplatesManager Matches { get; }

    public Match3BoardGravityController Gravity { get; }

    public CandyPortals Portals { get; }

    public MyMatch3ItemSpawnController Spawner { get; }

    public PowerUpPlaces PowerUpPlaces { get; }

    public MoveSearch Search { get; }

    public GameplayCandyHintsManager Hints { get; }

    public MyBoardRearrangeController Shuffle { get; }

    public Match3UserControls Controls { get; }

    public IGoals Goals { get; set; } = new NoGoals();

    public IMoves Moves { get; set; }

    /// <summary>Everything that acts after each move.</summary>
    public MoveMechanics Mechanics { get; } = new();

    public IPowerUps PowerUps { get; set; } = new NoPowerUps();

    public IHiddenPieces? HiddenPieces { get; set; }

    public IBackCarpet? BackCarpet { get; set; }

    public IBreakableRopes? BreakableRopes { get; set; }

    private readonly List<LeavingItem> leaving = [];
    private readonly List<Effect> effects = [];
    private BoardStateEnum? end;
    private int lastGuid;

    public Level(MyBoardManager board, DropCandyItemSetModel dropSet, Clock clock, Dice dice, ClipLibrary clips, Log log)
    {
        Board = board;
        DropSet = dropSet;
        Clock = clock;
        Dice = dice;
        Clips = clips;
        Log = log;
        Running = new(clock, log);
        Waiting = new(clock);
        Moves = new UnlimitedMoves(Mechanics);
        InputLocks = new(clock);
        Limits = new(dice);
        Hits = new(this);
        Containers = new(this);
        Drops = new(this);
        Obstacles = new(this);
        Blocks = new(this);
        Matches = new(this);
        Gravity = new(this);
        Portals = new(this);
        Spawner = new(this);
        PowerUpPlaces = new(this);
        Search = new(this);
        Hints = new(this);
        Shuffle = new(this);
        Controls = new(this);
        Running.Freed += Gravity.FillHoles;
    }

    public int GetNewId() => ++lastGuid;

    /// <summary>Keeps the player from making a move until the hold is released.</summary>
    public Hold LockUserInterActionActions(string owner) => InputLocks.Take(owner);

    /// <summary>Starts the play. The board must be complete.</summary>
    public void Start()
    {
        HasStarted = true;
        Hints.Initilized();
        Clock.Run(Running.CheckRegisteredAnimationsDuration(), Life);
        Events.RaiseOnActiveBoardChangeSignal();
    }

    /// <summary>
    /// Ends the play: <see cref="BoardStateEnum.Complete"/> for good, <see cref="BoardStateEnum.Fail"/> until it is continued.
    /// </summary>
    public void End(BoardStateEnum state)
    {
        if (end != BoardStateEnum.Complete) end = state;
    }

    /// <summary>Continues a lost play after the player has got more moves.</summary>
    public void ContinueLevel()
    {
        if (end == BoardStateEnum.Fail) end = null;
    }

    /// <summary>
    /// Plays a clip on an item. The item's previous clip is finished first, with all its callbacks. The board isn't at rest until the clip
    /// has ended and every callback for its end has run.
    /// </summary>
    public Playing Play(BoardItem item, string state, double turn = 0)
    {
        var playing = Show(item, state, turn);
        return HoldBoard(item, state, playing);
    }

    /// <summary>Plays a clip. Until it has ended, the board can be at rest, but isn't settled.</summary>
    public Playing PlayDuringRest(BoardItem item, string state)
    {
        var hold = Waiting.Take($"{item.Name} {state}");
        return ReleaseAtEnd(Show(item, state), hold);
    }

    /// <summary>Plays a clip that no rule waits for.</summary>
    public Playing Show(BoardItem item, string state, double turn = 0)
    {
        item.Playing?.Finish();
        var playing = new Playing(Clips.Get(item.Name, state), Clock, Life);
        item.Playing = playing;
        item.Turn = turn;
        Events.RaiseClipStarted(item, playing);
        return playing;
    }

    /// <summary>
    /// Runs an action as soon as the board is at rest. If several are waiting, the board has to rest again before each of them.
    /// </summary>
    /// <param name="pause">The delay in seconds after the board has come to rest.</param>
    public Routine WhenAtRest(string owner, Action run, double pause = 0)
    {
        return Clock.Run(Steps(), Life);

        IEnumerable<Wait> Steps()
        {
            using var hold = Waiting.Take(owner);
            yield return Wait.Until(() => IsAtRest);
            if (pause > 0) yield return Wait.Seconds(pause);
            run();
        }
    }

    /// <summary>Runs an action after a delay. The board isn't at rest until it has run.</summary>
    public void WaitAndCall(double seconds, Action run, [CallerMemberName] string owner = "")
    {
        var hold = Running.AsignAnimation(owner);
        Clock.After(seconds, () =>
        {
            run();
            hold.Release();
        }, Life);
    }

    /// <summary>Keeps showing an item that has left the board, until its clip ends.</summary>
    public void KeepShowing(BoardItem item, MyBoardItemSquarePosition pos)
    {
        if (item.Playing is not { IsRunning: true } playing) return;
        var leavingItem = new LeavingItem(item, pos);
        leaving.Add(leavingItem);
        playing.AtEnd(() => leaving.Remove(leavingItem));
    }

    /// <summary>Adds an effect and plays its clip. The effect is removed when its clip and its flight have ended.</summary>
    public Playing Add(Effect effect, string state, double turn = 0)
    {
        effects.Add(effect);
        var playing = Show(effect, state, turn);
        // The clip and the flight may differ in length, and a clip that loops has no end of its own.
        var flightTime = effect.Motion?.EndsAt - Clock.Now;
        if (flightTime is { } seconds && (playing.Clip.Loops || seconds > playing.Clip.Length))
            Clock.After(seconds, () => effects.Remove(effect), Life);
        else
            playing.AtEnd(() => effects.Remove(effect));
        return playing;
    }

    /// <summary>Adds an effect that rules depend on, and plays its clip. The board isn't at rest until the clip has ended.</summary>
    public Playing Perform(Effect effect, string state, double turn = 0)
    {
        var playing = Add(effect, state, turn);
        return HoldBoard(effect, state, playing);
    }

    /// <summary>Adds an effect that stays until it is removed.</summary>
    public void Add(Effect effect) => effects.Add(effect);

    public void Remove(Effect effect) => effects.Remove(effect);

    public void Dispose() => Life.End();

    private Playing HoldBoard(BoardItem item, string state, Playing playing)
    {
        var hold = Running.AsignAnimation($"{item.Name} {state}");
        return ReleaseAtEnd(playing, hold);
    }

    // Releases the hold when the clip ends, after all other callbacks for its end.
    private Playing ReleaseAtEnd(Playing playing, Hold hold) => playing.AtEnd(() => Clock.At(Clock.Now, hold.Release));
}
