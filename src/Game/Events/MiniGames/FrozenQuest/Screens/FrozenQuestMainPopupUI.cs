/*
 * Draws the match on the lake and plays what the player has not seen yet. The constructor lays out
 * the page and starts the leap for a new win; once the page is open, CheckForAnimation follows the
 * quest and reacts to a result or a new cycle. Play runs one animation at a time and finishes in
 * RefreshUI, which brings counters, figures and signs to the given streak. Closing the page moves
 * the quest on, to the prize after a win, or else to the check that can end the cycle.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The lake: how far the player has come, and how many players are left.</summary>
public sealed class FrozenQuestMainPopupUI : Playground
{
    private const string Event_Start_Message = "FrozenQuest/Start";
    private const string Event_Run_Message = "FrozenQuest/Advanced";
    private const string Event_Win_Message = "FrozenQuest/Won";
    private const string Event_Lose_Message = "FrozenQuest/Lost";

    public Label currentLevelsText { get; }

    public Label currentPlayersText { get; }

    public Label mainMessageText { get; }

    public FrozenQuestMainPopUpAnimations frozenQuestMainPopUpAnimations { get; }

    private long? MatchStart => quest.FrozenQuestPlayerPrefs?.frozenQuestEventMatchStartTime;

    private readonly FrozenQuestController screens;
    private readonly FrozenQuestEvent quest;
    /// <summary>
    /// Keyed by step, from 1 to the target. The start, step 0, has no floe here, so Dip must not be
    /// called for it.
    /// </summary>
    private readonly Dictionary<int, (Node Floe, Sprite Sign, Label Number)> floes = [];
    /// <summary>
    /// The start time of the match at the moment the page was built, which serves as its identity.
    /// Once MatchStart differs from it, the page is showing a match that is no longer the current
    /// one.
    /// </summary>
    private readonly long? shownMatch;
    private readonly Label timeText;
    /// <summary>
    /// Set exactly while an animation runs. It takes the press that skips, and tells the other
    /// methods not to start a second animation.
    /// </summary>
    private TapAnywhere? skip;
    /// <summary>
    /// Keeps the followed check from playing the result twice, and tells the end of an animation to
    /// leave the player's figure out.
    /// </summary>
    private bool isResultShown;

    public FrozenQuestMainPopupUI(FrozenQuestController screens) : base(screens.Ui, "minigames/FrozenLake")
    {
        this.screens = screens;
        quest = screens.Quest;
        shownMatch = MatchStart;

        PutRays(Middle, 470, 760).Opacity = 0.7f;
        var dice = Ui.Game.DiceFor("mini-game sparks").Split();
        foreach (var (x, y) in new[] { (330, 800), (730, 1130), (290, 1290), (810, 1610) })
            Put(Ui.Picture("effects/Bubble", 40), x, y).Drift(30, 2 + dice.Next(), dice);
        for (var step = quest.Target; step > 0; step--) PutFloe(step);
        Put(Ui.Picture("minigames/FrozenTreasure", 440), Middle, 492);

        Put(RibbonOf(Ui, screens.Shown.Title), Middle, 100);
        Put(new CountdownChip(Ui, () => quest.EndsAt) { Form = screens.Shown.Face.TimerForm }, 160, 214);
        timeText = Put(Ui.Heading(Texts["FrozenQuest/TimeToWin"], 34, Theme.Blue), 160, 278);
        timeText.SingleLineWidth = 270;
        Put(Ui.Heading(Texts["MiniGames/GrandPrize"], 34, Theme.Blue), Middle, 216);
        Put(new Chip(Ui, "rewards/Coin", Ui.Texts.ToFormat(quest.frozenQuestData.TotalRewardCoins), width: 310), Middle, 278);

        // The figures receive a page that is still being built. Their animations use the counter
        // texts, which are set just below, so none may start before those exist.
        frozenQuestMainPopUpAnimations = Body.Add(new FrozenQuestMainPopUpAnimations(screens, this));
        currentLevelsText = Ui.Text("");
        currentPlayersText = Ui.Text("");
        mainMessageText = Ui.Text("", 42);
        mainMessageText.SingleLineWidth = 940;
        var panel = Put(new Panel(Ui.Art["ui/PanelBlue"]) { Size = new(1050, 240) }, Middle, 1786);
        panel.Put(mainMessageText, 525, 70);
        panel.Put(Counter("people/Level", "FrozenQuest/Levels", currentLevelsText), 285, 152);
        panel.Put(Counter("ui/Team", "FrozenQuest/Players", currentPlayersText), 765, 152);
        AddHelp(OnButtonClick_HintUI);

        // Asking also marks the win as shown, so the leap plays on one visit only.
        var hasNewWin = quest.CanPlayLevelProgressAnimation(canResetValue: true);
        // Only the last leap is played, however many wins are new: with three unseen wins, the
        // page starts on floe 2 and leaps to 3.
        var from = hasNewWin ? quest.Streak - 1 : quest.Streak;
        RefreshUI(from);
        if (hasNewWin) Play(frozenQuestMainPopUpAnimations.OnPlayerPlayerTraslateToNextCheckpointAnimation(from, quest.Streak));
        Closed += OnMainLevelPanelVisited;
    }

    public static Sprite RibbonOf(Ui ui, Words title)
    {
        var ribbon = ui.Picture("minigames/FrozenRibbon");
        var words = ribbon.Put(ui.Heading(title, 72, Theme.Blue), 360, 84);
        words.SingleLineWidth = 470;
        return ribbon;
    }

    /// <summary>A quest with fewer levels than the lake has floes leaves some floes out.</summary>
    public LevelCheckPointData Checkpoint(int step) =>
        LevelCheckPointData.levelCheckPointDatas[step * FrozenQuestData.MaxCheckpoints / quest.Target];

    public void PlayTutorial(double delay) => Body.Add(new UITutorial_FrozenQuest(Ui, quest.Target, delay));

    /// <summary>For testers: a leap that changes nothing.</summary>
    public void Tst_PlayerTranslateToNextCheckpoint(int from) =>
        Rehearse(from, frozenQuestMainPopUpAnimations.OnPlayerPlayerTraslateToNextCheckpointAnimation(from, from + 1));

    /// <summary>For testers: a fall that changes nothing.</summary>
    public void Tst_PlayerLoseEventAnimation(int level) =>
        Rehearse(level, frozenQuestMainPopUpAnimations.OnPlayPlayerLoseEventAnimation(level));

    internal void ShowLevels(int streak) => currentLevelsText.Text = $"{streak}/{quest.Target}";

    internal void ShowPlayers(int left) => currentPlayersText.Text = $"{left}/{quest.frozenQuestData.TotalNumberOfPlayersThatCanJoin}";

    internal void Dip(int step) => floes[step].Floe.Begin().ScaleTo(1.03f, 0.95f, 0.08).Then().Grow(1, 0.3, AutoEase.BackOut);

    // The time may run out while the page is open.
    protected override void Opened() => Clock.After(0.3, () => Ui.Follow(this, CheckForAnimation), Life);

    protected override void OnTryClose()
    {
        // One press does one thing: it ends a running animation, or else removes the tutorial, or
        // else closes the page.
        if (skip is not null) skip.Press();
        else if (Body.Children.OfType<UITutorial_FrozenQuest>().FirstOrDefault() is { } tutorial) tutorial.Remove();
        else base.OnTryClose();
    }

    private void CheckForAnimation()
    {
        // If the next cycle has opened meanwhile, the page would show a match that the player has not joined.
        if (IsOpen && shownMatch != MatchStart)
        {
            Ui.Toast(Event_Lose_Message);
            Close();
        }
        // A result that arrives during a leap is left for a later call, once skip is null again.
        // The test of IsOpen also covers the Close just above.
        if (!IsOpen || skip is not null || isResultShown || !quest.HasClaimAvailable) return;
        // Set before Play, because the end of the animation reads it to decide whether the player
        // is still on the ice.
        isResultShown = true;
        RefreshUI(quest.Streak);
        // After a won match, closing this page shows the prize.
        if (quest.CanPlayEventWinAnimation) Close();
        else Play(frozenQuestMainPopUpAnimations.OnPlayPlayerLoseEventAnimation(quest.Streak));
    }

    private void Rehearse(int checkpoint, IEnumerable<Wait> steps)
    {
        // The steps are a lazy sequence, so none of their code has run yet, and dropping them here
        // leaves the page untouched.
        if (skip is not null) return;
        // Puts all seven figures back, the player first, as both animations expect. This matters
        // after a loss, when the player's figure is missing.
        RefreshUI(checkpoint);
        Play(steps);
    }

    private void Play(IEnumerable<Wait> steps)
    {
        // Declared apart from its value because End, which the skip button needs first, captures
        // it.
        Routine? animation = null;
        skip = Body.Add(new TapAnywhere(Ui, End));
        animation = Clock.Run(StepsThenEnd(), Life);

        IEnumerable<Wait> StepsThenEnd()
        {
            foreach (var step in steps) yield return step;
            // Nothing is left for End to stop.
            animation = null;
            End();
        }

        void End()
        {
            // Reached by a press or after the last step. A press stops the routine halfway, and
            // the refresh below then jumps to the state that the animation was leading to.
            animation?.Stop();
            skip?.Remove();
            skip = null;
            // A win closes the page at once, so a result that is still shown is a loss.
            RefreshUI(quest.Streak, isPlayerOut: isResultShown);
        }
    }

    /// <summary>
    /// The streak can be lower than the quest's own: before a leap, the page is set to the floe
    /// that the figures are leaving.
    /// </summary>
    private void RefreshUI(int streak, bool isPlayerOut = false)
    {
        ShowLevels(streak);
        ShowPlayers(quest.GetTotalPlayersLeft(streak));
        frozenQuestMainPopUpAnimations.ResetAnimationPositionsOfPlayer(streak, isPlayerOut);
        foreach (var (step, floe) in floes)
        {
            // Floes behind the player are marked as done and lose their number. At a streak of 3,
            // these are 1 and 2, while 3 and later ones keep theirs.
            floe.Sign.Picture = Ui.Art[step < streak ? "minigames/FrozenStepDone" : "minigames/FrozenStep"];
            floe.Number.IsVisible = step >= streak;
        }
        ShowUIMessage();
    }

    /// <summary>
    /// Goes by the quest's state and not by the streak on show, so during a leap the text already
    /// speaks of the new win.
    /// </summary>
    private void ShowUIMessage()
    {
        timeText.IsVisible = !quest.IsEventResultDeclared;
        // Relies on a declared result having a stored record to read it from.
        if (quest.IsEventResultDeclared)
            mainMessageText.Words = Texts[quest.FrozenQuestPlayerPrefs!.eventResult ? Event_Win_Message : Event_Lose_Message];
        else mainMessageText.Words = quest.Streak == 0 ? Texts[Event_Start_Message, quest.Target] : Texts[Event_Run_Message];
    }

    /// <summary>
    /// Runs however the page was closed, by the player or by CheckForAnimation.
    /// </summary>
    private void OnMainLevelPanelVisited()
    {
        if (quest.CanPlayEventWinAnimation) screens.ShowEventWinAnimation();
        else quest.OnCheckForEventFinished();
    }

    private void PutFloe(int step)
    {
        // The division spreads the steps over the floes in the art, and the last step lands on the
        // last floe. With twice as many floes as levels, step 1 would take checkpoint 2.
        var checkpoint = Checkpoint(step);
        var isGoal = step == quest.Target;
        var floe = Put(Ui.Picture($"minigames/{checkpoint.Floe}"), checkpoint.Top.X, checkpoint.Top.Y - 2);
        var middleOfTop = isGoal ? 106 : 86;
        // The pivot is a fraction of the picture's height, so the pixel row at the middle of the
        // floe's top is divided by it. The floe is thereby placed, and dips, around the spot where
        // the figures stand.
        floe.Pivot = new(0.5f, middleOfTop / floe.Height);
        var sign = floe.Put(Ui.Picture("minigames/FrozenStep", 92), floe.Width / 2, isGoal ? 240 : 170);
        var number = sign.Put(Ui.Heading($"{step}", 42, Theme.Blue), 46, 45);
        floes[step] = (floe, sign, number);

        // Each floe bobs at a pace of its own.
        var seconds = 1.3 + step * 0.37 % 0.8;
        // The pace is for one way, down or up. Step 1 takes 1.67 seconds, step 2 takes 2.04, and
        // step 3 takes 1.61, because 1.11 wraps round at 0.8 to 0.31.
        floe.Begin().MoveBy(0, 4, seconds, AutoEase.SineInOut).Then().MoveBy(0, -4, seconds, AutoEase.SineInOut).Loop();
    }

    /// <summary>
    /// The label for the numbers is made by the caller, which keeps it to change the text later;
    /// here it only gets its colour and place.
    /// </summary>
    private Panel Counter(string icon, string name, Label numbers)
    {
        var inset = new Panel(Ui.Art["minigames/FrozenInset"]) { Size = new(460, 84) };
        var words = inset.Put(Ui.Text(Texts[name], 34, Align.Left), 180, 42);
        inset.Put(Ui.Picture(icon, 88), 52, 40);
        words.Colour = Colour.Of("#1f6fc0");
        words.SingleLineWidth = 150;
        numbers.Colour = Theme.Blue.Rim;
        inset.Put(numbers, 350, 42);
        return inset;
    }

    private void OnButtonClick_HintUI() => screens.Shown.OpenHelp();
}
