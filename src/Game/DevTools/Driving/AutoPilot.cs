using Dornapel.Game.App;
using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.DevTools.Driving;

/// <summary>Plays the game without knowing its screens: it wins and loses levels, and finds the way home.</summary>
internal sealed class AutoPilot(GameApp app, StageReader reader, Gestures gestures, GameRunner runner, Dice dice)
{
    /// <summary>If the home screen stays in front for this many seconds, nothing more will open by itself.</summary>
    private const double RestTime = 3;

    private const double MaxSecondsOnWayHome = 600;
    private const double MaxSecondsStuck = 120;
    private const int MaxMoves = 1000;

    private const int MaxEscapes = 5;

    /// <summary>The number of times that one answer is tried on a screen before the next answer.</summary>
    private const int TriesPerAnswer = 2;

    private static readonly string[] Collecting = ["Claim", "Collect", "Tap to"];
    private static readonly string[] Leaving = ["Leave", "Give up", "Quit"];

    /// <summary>The level on the stage, unless it is over.</summary>
    public MyCandyLevelMaster? OpenLevel => app.Scene is { Kind: MyScenes.Match3Scene, Play: { } play } && !IsOver(play) ? play : null;

    /// <summary>The name of the panel in front, or else of the scene.</summary>
    public string Screen => app.Ui.Panels is [.., var front] ? front.ScreenName : app.Scene.Kind.ToString();

    private readonly Dictionary<string, int> tried = [];

    /// <summary>Plays the open level until its result panel opens. Returns false if it didn't end as intended.</summary>
    public bool Play(bool toWin)
    {
        var isOpen = runner.Until(() => OpenLevel is not null);
        if (!isOpen) throw new DriveException($"No level is open. {gestures.Choice()}");
        var play = OpenLevel!;
        var robot = new Match3AIAutoPlayer(play, dice.Split());
        tried.Clear();
        play.Moves.Changed += KeepOneMove;
        play.Goals.Changed += KeepOneGoal;
        try
        {
            KeepOneMove();
            PlayOut(play, robot, givesUp: () => !toWin || play.Moves.GetMadeMoves >= MaxMoves);
        }
        finally
        {
            play.Moves.Changed -= KeepOneMove;
            play.Goals.Changed -= KeepOneGoal;
            robot.TernminateAIAutoPlayModule();
        }
        runner.Until(() => app.Ui.Panels.Count > 0 || app.Scene.Kind != MyScenes.Match3Scene);
        gestures.PauseToRead(Gestures.ReactionTime);
        return toWin ? play.State.Step == PlayStep.Won : play.State.Step is PlayStep.OutOfMoves or PlayStep.Lost;

        void KeepOneMove()
        {
            if (!toWin) return;
            // A level without goals is won when its moves run out. After a win, the fireworks use up the moves.
            if (play is { Moves: { GetRemainingMoves: 0, GetMadeMoves: < MaxMoves }, Goals.Targets.Count: > 0, State.Reward: null })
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
        var end = runner.Now + MaxSecondsOnWayHome;
        var escapes = 0;
        var hasTurnedPage = false;
        while (true)
        {
            var staysHome = !runner.Until(() => !IsHome, RestTime);
            if (staysHome)
            {
                // The animations after a return home may take longer than RestTime.
                var hasChanged = false;
                if (IsComingHome) hasChanged = runner.Until(() => !IsHome || !IsComingHome);
                if (hasChanged) continue;
                // Another page of the home screen may be in front, so the Home tab is pressed once.
                if (hasTurnedPage || reader.Pressable().Find(offer => offer.IsCalled("Home")) is not { } tab) return;
                hasTurnedPage = true;
                gestures.Press(tab.Control);
                continue;
            }
            if (runner.Now >= end) throw new DriveException($"No way home was found from {Screen}. {gestures.Choice()}");
            gestures.PauseToRead(Gestures.ReactionTime);
            if (app.Ui.Input.Blocks.Any || (app.Scene.Kind == MyScenes.Start && app.Ui.Panels.Count == 0)) continue;
            if (app.Ui.Panels.Count > 0 || app.Scene.Kind == MyScenes.Editor) Answer(leaves: true);
            else if (OpenLevel is not { State.Step: PlayStep.Playing } play) continue;
            else if (play.Lesson.IsAnyTutorialActive) play.Lesson.MockUserInput();
            else if (escapes < MaxEscapes)
            {
                gestures.PressKey(Key.Escape);
                escapes++;
            }
            // If the level can't be left, it has to be won.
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
        var movedAt = runner.Now;
        while (app.Scene.Play == play && !IsOver(play))
        {
            if (progress != (play.State.Step, play.Moves.GetMadeMoves))
            {
                progress = (play.State.Step, play.Moves.GetMadeMoves);
                movedAt = runner.Now;
            }
            if (runner.Now > movedAt + MaxSecondsStuck)
                throw new DriveException($"The level is stuck at {play.State.Step}, in {Screen}. {gestures.Choice()}");
            if (app.Ui.Panels is [.., var front])
            {
                robot.TernminateAIAutoPlayModule();
                gestures.PauseToRead(Gestures.ReactionTime);
                var isStillInFront = app.Ui.Panels.LastOrDefault() == front;
                if (isStillInFront && !IsOver(play) && !app.Ui.Input.Blocks.Any) Answer(leaves: false);
                continue;
            }
            if (play.State.Step == PlayStep.Playing)
            {
                if (givesUp() && play is { Lesson.IsAnyTutorialActive: false, Moves.GetRemainingMoves: > 1 }) play.Moves.SetMoveLimit(1);
                if (!robot.IsAnyAgentActive) StartRobot(play, robot);
            }
            runner.PassTime(4 * GameRunner.Tick);
        }
    }

    private static void StartRobot(MyCandyLevelMaster play, Match3AIAutoPlayer robot)
    {
        // While a booster is selected, the game would take the robot's moves as targets for the booster.
        if (!play.Lesson.IsAnyTutorialActive) play.Boosters.InLevel.Deselect();
        robot.StartAutoPlay(AIAgentKind.Professional);
    }

    /// <summary>
    /// Responds to the screen in front with the likeliest action that wasn't tried too often: collect, close, continue, anything.
    /// </summary>
    private void Answer(bool leaves)
    {
        var offers = reader.Pressable();
        // On the home screen, a button such as "Leave" leaves a team or ends a mini-game, so it is no way out.
        var exits = app.Scene.Kind == MyScenes.LevelScene ? [] : offers.FindAll(offer => Says(offer, Leaving));
        List<(string Name, Action Do)> answers =
        [
            .. offers.Where(offer => Says(offer, Collecting)).Select(Pressing),
            .. leaves ? exits.Select(Pressing) : [],
            .. offers.Where(offer => offer.IsCalled("Close")).Select(Pressing),
            .. offers.Where(offer => offer.Control is Button { IsMain: true }).Select(Pressing),
            ("Escape", () => gestures.PressKey(Key.Escape)),
            ("Anywhere", () => gestures.Tap(new(Stage.Width / 2, Stage.Height - 20))),
            .. offers.Except(exits).Select(Pressing),
        ];
        // Only letters tell two screens apart, because numbers such as prices and countdowns change.
        var front = app.Ui.Panels is [.., var panel] ? panel : null;
        var screen = Screen + string.Concat(string.Concat(reader.Texts(front)).Where(char.IsLetter));
        var (name, act) = answers.MinBy(answer => tried.GetValueOrDefault(screen + answer.Name) / TriesPerAnswer);
        tried[screen + name] = tried.GetValueOrDefault(screen + name) + 1;
        act();

        (string, Action) Pressing(Offer offer) => (string.Concat(offer.Title.Where(char.IsLetter)), () => gestures.Press(offer.Control));
    }

    private static bool Says(Offer offer, string[] verbs) =>
        offer.Words.Append(offer.Control.Name).Any(words => verbs.Any(verb => words.StartsWith(verb, StringComparison.OrdinalIgnoreCase)));
}
