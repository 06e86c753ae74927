using Dornapel.Game.Play;
using Dornapel.Game.PowerUps;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The screen of a level: the board, the goals, and the baker who watches.</summary>
public sealed class PlayScreen : Control
{
    /// <summary>The drawing order of nodes between the backdrop and the baker.</summary>
    internal const int BehindChef = -1;

    public BoardView Board { get; }

    public Node Targets { get; }

    public Node Moves { get; }

    public Button Settings { get; }

    public GamePlayCharacterPlayAnimationManager Chef { get; }

    public IReadOnlyList<Match3BoosterItem> Boosters { get; }

    /// <summary>Raised by Escape, unless that press has deselected a booster.</summary>
    public event Action? Escaped;

    private readonly Sprite backdrop;
    private readonly Node overlays;

    /// <param name="look">Marks a hard level.</param>
    public PlayScreen(Ui ui, MyCandyLevelMaster play, int number, BurstLibrary bursts, DifficultyLook? look = null)
    {
        var stage = ui.Stage;
        var art = ui.Art;
        var letters = ui.Stage.Lettering;
        Size = new(Stage.Width, Stage.Height);
        Pivot = TopLeft;

        backdrop = Add(new Sprite(art["backdrops/PlayKitchen"]) { Place = Size / 2, IsStill = true, Order = BehindChef - 1 });
        Add(new Match3BoosterBGComponent(play) { Order = BehindChef });
        Board = new BoardView(play.Level, stage, bursts, new(1069, 1069), play.Areas) { Place = new(540, 960) };
        Board.Sets.Changed += () =>
        {
            var background = Board.Sets.Backgrounds[Board.Sets.selectedBackground];
            backdrop.Picture = art[background.Picture];
            backdrop.Tint = Colour.Of(background.Tint);
        };
        if (play.Data.bgId > 0 && play.Data.bgId < Board.Sets.Backgrounds.Count) Board.Sets.ChangeSelectedBackground(play.Data.bgId);

        Chef = Add(new GamePlayCharacterPlayAnimationManager(stage, play));
        const float shelfTop = GamePlayCharacterPlayAnimationManager.ShelfTop - 2;
        Add(new Sprite(art["backdrops/PlayShelf"]) { Pivot = new(0.5f, 0), Place = new(Stage.Width / 2, shelfTop) });
        Add(Board);

        var plate = Add(new Panel(art["ui/Counter"]) { Size = new(236, 80), Place = new(142, 64) });
        plate.Add(new Label(letters, number > 0 ? stage.Texts["Level/Name", number] : stage.Texts["Level/Own"], 42)
        {
            Colour = Ink.Cocoa,
            SingleLineWidth = 200,
            Place = plate.Size / 2 - new System.Numerics.Vector2(0, 3),
        });
        if (look?.MakeEmblem(ui, 120) is { } emblem) plate.Add(emblem).Place = new(plate.Width + 24, 28);
        Settings = Add(new Button(art["ui/ButtonRound"]) { Name = "Settings", Size = new(96), Place = new(1008, 60) });
        Settings.Content.Add(new Sprite(art["ui/Settings"]) { Size = new(70) });

        var goals = Add(new Match3TargetItemsView(stage, play, bursts) { Place = new(179, 268) });
        Targets = goals;
        Moves = Add(new Match3LimiViewMove(ui, play) { Place = new(901, 268) });
        Boosters = [.. InLevelBoosters.All.Select((type, i) =>
            Add(new Match3BoosterItem(ui, play, type) { Place = new(159 + i * 254, 1708) }))];
        play.Level.Events.BoosterUsed += _ => RefreshViewsScreen();

        overlays = Add(new Node { Size = Size, Pivot = TopLeft });
        Add(new GoalFlights(play.Level, Board, goals, art, play.Data));
        Add(new BonusFlights(play.Level, Board, Moves, art));
        Add(new Fireworks(stage, play.State, bursts));
        LevelGoalsEndPanel? banner = null;
        play.State.StepChanged += Follow;
        Add(new ShowBoosterDesc(stage, play, this));
        Add(new BoosterRefusals(stage, play.Boosters.InLevel, Board));
        Add(new TutorialView(stage, play.Lesson, this));

        void Follow(PlayStep step)
        {
            banner?.Leave();
            banner = null;
            // Out of moves, the baker appears on the panel instead of behind her shelf.
            if (step == PlayStep.OutOfMoves) Chef.FadeTo(0, 0.2);
            if (step == PlayStep.Playing) Chef.FadeTo(1, 0.2);
            if (step == PlayStep.GoalsComplete) banner = Add(new LevelGoalsEndPanel(stage, bursts));
            if (step == PlayStep.Goals) ui.Open(new LevelGoalsStartPanel(ui, play.Goals.Targets, play.Data), Life);
            // A press anywhere skips the ending. During the bonus, a button says so.
            if (step is PlayStep.GoalsComplete or PlayStep.Bonus) Add(new LevelEndingSkipCanvasCompo(stage, play.State));
            if (step != PlayStep.GoalsComplete) return;
            // The boosters make way for the skip button.
            foreach (var booster in Boosters) booster.Shrink(0, 0.25, AutoEase.BackIn);
        }
    }

    /// <summary>Adds a feature's node above the board, but below lessons and flights.</summary>
    public void Overlay(Node? piece)
    {
        if (piece is not null) overlays.Add(piece);
    }

    /// <summary>Hides everything except the kitchen, which stays as the background of the last panels.</summary>
    public void DisableHUD()
    {
        foreach (var part in Children.Where(part => part != backdrop)) part.FadeOut(0.25).Then(() => part.IsVisible = false);
    }

    /// <summary>Updates the boosters below the board.</summary>
    public void RefreshViewsScreen()
    {
        foreach (var booster in Boosters) booster.ResetView();
    }

    protected override bool Take(KeyPress key)
    {
        if (key.Key != Key.Escape || Escaped is null) return false;
        Escaped();
        return true;
    }
}
