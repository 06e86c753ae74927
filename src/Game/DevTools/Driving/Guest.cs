using Dornapel.Game.App;
using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.DevTools.Driving;

/// <summary>A player who knows no screen and still gets on: he wins and loses levels, and finds the way home.</summary>
internal sealed class Guest(GameApp app, Eyes eyes, Hand hand, Watch watch, Dice dice)
{
    /// <summary>When nothing has opened at home for so long, nothing more will.</summary>
    private const double RestTime = 3;

    private const double LongestWayHome = 600;
    private const double LongestStandstill = 120;
    private const int MostMoves = 1000;

    /// <summary>So often he tries one thing on a screen before he tries the next.</summary>
    private const int Tries = 2;

    private static readonly string[] Collecting = ["Claim", "Collect", "Tap to"];
    private static readonly string[] Leaving = ["Leave", "Give up", "Quit"];

    /// <summary>The level that is on the stage and not yet over.</summary>
    public MyCandyLevelMaster? OpenLevel => app.Scene is { Kind: MyScenes.Match3Scene, Play: { } play } && !IsOver(play) ? play : null;

    /// <summary>The name of what is in front.</summary>
    public string Screen => app.Ui.Panels is [.., var front] ? front.ScreenName : app.Scene.Kind.ToString();

    private readonly Dictionary<string, int> tried = [];

    /// <summary>Plays the open level up to its result panel. False when it has ended otherwise than he meant it to.</summary>
    public bool Play(bool toWin)
    {
        if (!watch.Until(() => OpenLevel is not null)) throw new DriveException($"No level is open. {hand.Choice()}");
        var play = OpenLevel!;
        var robot = new Match3AIAutoPlayer(play, dice.Split());
        tried.Clear();
        play.Moves.Changed += KeepOneMove;
        play.Goals.Changed += KeepOneGoal;
        try
        {
            KeepOneMove();
            PlayOut(play, robot, () => !toWin || play.Moves.GetMadeMoves >= MostMoves);
        }
        finally
        {
            play.Moves.Changed -= KeepOneMove;
            play.Goals.Changed -= KeepOneGoal;
            robot.TernminateAIAutoPlayModule();
        }
        watch.Until(() => app.Ui.Panels.Count > 0 || app.Scene.Kind != MyScenes.Match3Scene);
        hand.Read(Hand.Glance);
        return toWin ? play.State.Step == PlayStep.Won : play.State.Step is PlayStep.OutOfMoves or PlayStep.Lost;

        // A level without goals is won by using up its moves, and so are the fireworks after a win.
        void KeepOneMove()
        {
            if (!toWin) return;
            if (play is { Moves: { GetRemainingMoves: 0, GetMadeMoves: < MostMoves }, Goals.Targets.Count: > 0, State.Reward: null })
                play.Moves.AddMove(1);
        }

        void KeepOneGoal(Match3TargetItemBaseModel goal)
        {
            if (!toWin && play.Goals.AreAllTargetsItemComplete) play.Goals.AddToGoalItem(goal.Type, 1);
        }
    }

    public void GoHome()
    {
        tried.Clear();
        var end = watch.Now + LongestWayHome;
        var escapes = 0;
        var hasTurnedPage = false;
        while (true)
        {
            if (!watch.Until(() => !IsHome, RestTime))
            {
                // The flights of a homecoming take no input, and may last longer than that.
                if (IsComingHome && watch.Until(() => !IsHome || !IsComingHome)) continue;
                if (hasTurnedPage || eyes.Pressable().Find(offer => offer.IsCalled("Home")) is not { } tab) return;
                hasTurnedPage = true;
                hand.Press(tab.Control);
                continue;
            }
            if (watch.Now >= end) throw new DriveException($"The way home is not found; it ends at {Screen}. {hand.Choice()}");
            hand.Read(Hand.Glance);
            if (app.Ui.Input.Blocks.Any || app.Scene.Kind == MyScenes.Start && app.Ui.Panels.Count == 0) continue;
            if (app.Ui.Panels.Count > 0 || app.Scene.Kind == MyScenes.Editor) Answer(leaves: true);
            else if (OpenLevel is not { State.Step: PlayStep.Playing } play) continue;
            else if (play.Lesson.IsAnyTutorialActive) play.Lesson.MockUserInput();
            else if (escapes++ < 5) hand.Strike(Key.Escape);
            // A level that can't be left is won.
            else Play(toWin: true);
        }
    }

    private bool IsHome => app.Scene.Kind == MyScenes.LevelScene && app.Ui.Panels.Count == 0 && !app.Ui.Input.Blocks.Any;

    private bool IsComingHome => app.Home.Steps is { IsPlaying: true };

    private static bool IsOver(MyCandyLevelMaster play) =>
        play.State.Step is PlayStep.Won or PlayStep.OutOfMoves or PlayStep.Lost or PlayStep.Stuck;

    private void PlayOut(MyCandyLevelMaster play, Match3AIAutoPlayer robot, Func<bool> givesUp)
    {
        var progress = (play.State.Step, play.Moves.GetMadeMoves);
        var movedAt = watch.Now;
        while (app.Scene.Play == play && !IsOver(play))
        {
            if (progress != (play.State.Step, play.Moves.GetMadeMoves))
            {
                progress = (play.State.Step, play.Moves.GetMadeMoves);
                movedAt = watch.Now;
            }
            if (watch.Now > movedAt + LongestStandstill)
                throw new DriveException($"The level does not go on at {play.State.Step}, in {Screen}. {hand.Choice()}");
            if (app.Ui.Panels is [.., var front])
            {
                robot.TernminateAIAutoPlayModule();
                hand.Read(Hand.Glance);
                if (app.Ui.Panels is [.., var still] && still == front && !IsOver(play) && !app.Ui.Input.Blocks.Any) Answer(leaves: false);
                continue;
            }
            if (play.State.Step == PlayStep.Playing)
            {
                if (givesUp() && play is { Lesson.IsAnyTutorialActive: false, Moves.GetRemainingMoves: > 1 }) play.Moves.SetMoveLimit(1);
                if (!robot.IsAnyAgentActive) StartRobot(play, robot);
            }
            watch.Pass(4 * Watch.Tick);
        }
    }

    private static void StartRobot(MyCandyLevelMaster play, Match3AIAutoPlayer robot)
    {
        // A booster in the hand would take the robot's moves for its own.
        if (!play.Lesson.IsAnyTutorialActive) play.Boosters.InLevel.Deselect();
        robot.StartAutoPlay(AIAgentKind.Professional);
    }

    /// <summary>Does the likeliest thing that he has not tried too often on what is in front: collect, close, go on, anything.</summary>
    private void Answer(bool leaves)
    {
        var offers = eyes.Pressable();
        var exits = app.Scene.Kind == MyScenes.LevelScene ? [] : offers.FindAll(offer => Says(offer, Leaving));
        List<(string Name, Action Do)> answers =
        [
            .. offers.Where(offer => Says(offer, Collecting)).Select(Pressing),
            .. exits.Where(_ => leaves).Select(Pressing),
            .. offers.Where(offer => offer.IsCalled("Close")).Select(Pressing),
            .. offers.Where(offer => offer.Control is Button { IsMain: true }).Select(Pressing),
            ("Escape", () => hand.Strike(Key.Escape)),
            ("Anywhere", () => hand.Tap(new(Stage.Width / 2, Stage.Height - 20))),
            .. offers.Except(exits).Select(Pressing),
        ];
        var front = app.Ui.Panels is [.., var panel] ? panel : null;
        var screen = Screen + string.Concat(string.Concat(eyes.Texts(front)).Where(char.IsLetter));
        var (name, answer) = answers.MinBy(answer => tried.GetValueOrDefault(screen + answer.Name) / Tries);
        tried[screen + name] = tried.GetValueOrDefault(screen + name) + 1;
        answer();

        (string, Action) Pressing(Offer offer) => (string.Concat(offer.Title.Where(char.IsLetter)), () => hand.Press(offer.Control));
    }

    private static bool Says(Offer offer, string[] verbs) =>
        offer.Words.Append(offer.Control.Name).Any(words => verbs.Any(verb => words.StartsWith(verb, StringComparison.OrdinalIgnoreCase)));
}
