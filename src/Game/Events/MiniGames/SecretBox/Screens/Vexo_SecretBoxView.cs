/*
 * Plays a secret box game on screen: it passes each tap to Vexo_SecretBoxController, which decides
 * and stores the result, and then acts that result out as a timed show. A show is an iterator of
 * waits that Play runs, one at a time, with the cloches locked until EnableCloches. A pick leads
 * from ClickOnGift through Pick to OfferContinue if it found coal, and otherwise to NextStep or,
 * after the last step, to GrandPrize and BigWin. The shows share isAnimationPlaying,
 * currentActiveBtn and the hint on display, so a new show clears or replaces what the last one
 * left.
 */
using System.Numerics;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;
using static Dornapel.Game.Events.MiniGames.Vexo_SecretBoxGameOverPanel;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>
/// The table with its cloches. Each pick is stored before its show begins, so the page is up to one step behind the rules. In the code,
/// the bomb is also called coal or glove.
/// </summary>
public sealed class Vexo_SecretBoxView : Playground
{
    private const string giftOpenHint = "SecretBox/PickHint";
    private const string goalHint = "SecretBox/GoalHint";
    private const string firstTimeCoalHint = "SecretBox/CoalHint";
    /// <summary>
    /// The light of the coal hint is derived from this value too, so it follows the button if the
    /// button moves.
    /// </summary>
    private const float ButtonY = 1808;
    /// <summary>
    /// Also the divisor for the flight to the board: a reward shown at this size lands at
    /// Vexo_BoardItem.CellSize.
    /// </summary>
    private const float FoundItemSize = 170;

    private static readonly Vector2 centerPosTransform = new(Middle, 1200);
    private static readonly Vector2 LastGiftPos = new(Middle, 560);

    /// <summary>
    /// A stand's position in this list is the index that the box expects, and the index of its
    /// reward in randomizedWithFixData.
    /// </summary>
    public IReadOnlyList<Vexo_SecretBoxStand> myGiftStands { get; }

    /// <summary>
    /// Filled from the stored game when the page is built. After that, a reward joins it only when
    /// its flight lands, so it can lag behind Game.Board.
    /// </summary>
    public Vexo_ItemBoardController myBoard { get; }

    /// <summary>The button to play, collect or continue. Null while there is no such button.</summary>
    public Button? currentActiveBtn { get; private set; }

    /// <summary>Whether a show is playing, during which collecting and closing do nothing.</summary>
    public bool isAnimationPlaying { get; private set; }

    /// <summary>
    /// Read anew on each use, because the box replaces the record with every change. The empty game
    /// stands in once the game has ended, so a show that is still running finds step 0 and an empty
    /// board instead of null.
    /// </summary>
    private SecretBoxGame Game => box.Current ?? new();

    /// <summary>Whether the lids have a new look from this step on.</summary>
    private bool IsNewSkinGroup => Game.currentStep is 5 or 10 or 15 or 20;

    /// <summary>
    /// Means something only while IndexOfCoalGift is set; otherwise it falls back to the first
    /// stand. The index outlives a continue, so Continue can still find the stand to clear.
    /// </summary>
    private Vexo_SecretBoxStand CoalStand => myGiftStands[Game.IndexOfCoalGift ?? 0];

    private readonly Vexo_SecretBoxController box;
    private readonly Vexo_SecretBoxStepBarController bar;
    private readonly Sprite GrandPrizeGoldTransform;
    private readonly Ribbon gloveFoundText;

    /// <summary>The player's coins.</summary>
    private readonly RewardCounter youHaveDiamondAmount;
    private Routine? show;
    private Spotlight? MessagePopup;
    private TapAnywhere? ButtonToCatchTouch;

    public Vexo_SecretBoxView(Ui ui, Vexo_SecretBoxController box, Vexo_MyEventsInitializer shown) : base(ui, "minigames/SecretRoom")
    {
        this.box = box;
        // Replaced by a cross that asks before it closes the page.
        Cross.IsVisible = false;
        // Another device may have left a game open. This check picks it up for the player's next visit.
        Closed += box.Events.CheckForTodayEvents;

        Put(new Ribbon(ui, shown.Title, Theme.Gold), Middle, 88);
        Put(ui.CloseButton(ClickedOnCloseBtn), Cross.X, Cross.Y);
        AddHelp(() => shown.OpenHelp());
        bar = Put(new Vexo_SecretBoxStepBarController(ui, box.Data.MyRewardData.Count), 0, 286);

        GrandPrizeGoldTransform = Put(ui.Picture("minigames/SecretGrandPrize"), LastGiftPos.X, LastGiftPos.Y);
        Life.Own(Sparks.Start(RewardBursts.Twinkles with { Rate = 2, Distance = new(60, 150), Size = new(30, 56) }, Middle, 520));
        Put(new Row(Gap.Tiny, ui.Picture("rewards/Coin", 56), ui.Golden(ui.Texts.ToFormat(box.Data.GrandPrizeAmount), 48))
        {
            Fill = Colour.Of("#7d0f2e"),
            Corner = 40,
            Padding = new(34, 26, 34, 8),
        }, Middle, 780);
        Put(new Ribbon(ui, Texts["MiniGames/GrandPrize"], Theme.Gold, 66), Middle, 724);

        youHaveDiamondAmount = Put(new RewardCounter(ui, RewardTypes.Coin) { IsVisible = false }, 184, 450);
        var table = Body.Add(new Node());
        var stands = new List<Vexo_SecretBoxStand>();
        for (var i = 0; i < SecretBoxData.Cloches; i++)
        {
            // The stands are 262 apart, at x = 147, 409, 671 and 933. The outer two are 22 higher
            // than the inner two.
            var place = new Vector2(147 + 262 * i, i is 0 or 3 ? 1176 : 1198);
            stands.Add(table.Add(new Vexo_SecretBoxStand(ui, i, place, ClickOnGift)));
        }

        myGiftStands = stands;
        myBoard = Put(new Vexo_ItemBoardController(ui, Game.Board), Middle, 1522);
        // Scale 0 hides the ribbon until OfferContinue sets its title and grows it.
        gloveFoundText = Put(new Ribbon(ui, "", Theme.Red, 92) { Scale = 0 }, Middle, 1258);
    }

    /// <summary>
    /// Pays nothing itself, but opens the panel for leaving with the board.
    /// </summary>
    public void CollectButtonClicked()
    {
        if (!isAnimationPlaying) OpenPanel(PanelMode.normal_quit);
    }

    public void ContinueAndRetryButtonClicked()
    {
        // The box returns false both for too few coins and for a game that isn't stopped. This
        // check rules out the second case, so a repeated press after a successful continue shows
        // no message about coins.
        if (!Game.IsStopped) return;
        var hasPaid = box.ContinueAndRetry();
        if (hasPaid) Play(Continue());
        else Ui.Toast("SecretBox/TooFew");
    }

    /// <summary>
    /// The box refuses if the game isn't stopped or has used this way before. The page then stays
    /// as it is.
    /// </summary>
    public void WatchAdToContinueClicked()
    {
        var canContinue = box.WatchAdToContinue();
        if (canContinue) Play(Continue());
    }

    /// <summary>Ends the game. The rewards on the board are lost.</summary>
    public void CloseMenuWithoutActionButton()
    {
        // The game has to be gone before the page closes, because Closed starts the check for open
        // games.
        box.GiveUp();
        Close();
    }

    protected override void Opened() => SetupEvent();

    /// <summary>A new game waits until the player presses Play. An interrupted game continues where it was.</summary>
    private void SetupEvent()
    {
        // Only a game whose first cloches aren't filled yet matches. After Begin has filled them,
        // a game still at step 0 counts as interrupted and goes on to BringLids. Until then, a tap
        // on a cloche does nothing, as the box has no reward for its index.
        if (Game is { currentStep: 0, randomizedWithFixData.Count: 0 })
        {
            ScaleBottomButton(Ui.MainButton(Texts["Button/Play"], PlayButtonClicked));
            foreach (var (i, stand) in myGiftStands.Index()) stand.PlayJumpInAnimation(step: 0, delay: 0.3 + 0.07 * i);
            return;
        }

        // With 0 seconds, the arrow and the won tiles take their places without a motion.
        bar.GotoNextStep(Game.currentStep, seconds: 0);
        foreach (var stand in myGiftStands) stand.IsVisible = Game.IsStopped && stand == CoalStand;
        if (Game.IsStopped) CoalStand.ShowCoal(FoundItemSize, isBurning: true);
        // The board was built from the stored game and already holds the grand prize, so only the
        // panel is left to show, without the flight in GrandPrize.
        if (box.IsGrandPrizeWon) Play(BigWin());
        else if (Game.IsStopped) Play(OfferContinue());
        else Play(BringLids());
    }

    protected override void OnTryClose()
    {
        // While the goal hint is open, a request to close counts as the tap that dismisses it, and
        // the page stays.
        if (ButtonToCatchTouch is not null) ButtonToCatchTouch.Press();
        else ClickedOnCloseBtn();
    }

    /// <summary>
    /// Starts a show in place of the current one. The iterator's code runs only as the clock
    /// advances it, so a show sees the game as it is then, not as it was at the call.
    /// </summary>
    private void Play(IEnumerable<Wait> steps)
    {
        Dismiss();
        foreach (var stand in myGiftStands) stand.myButton.IsEnabled = false;
        // The old show may still be running: Continue can be pressed during the last 0.5 seconds
        // of OfferContinue. Without the stop, the coal hint would open over the returning lids,
        // and the old show would clear the flag of the new one.
        show?.Stop();
        isAnimationPlaying = true;
        show = Clock.Run(Whole(), Life);

        IEnumerable<Wait> Whole()
        {
            foreach (var step in steps) yield return step;
            isAnimationPlaying = false;
        }
    }

    private void PlayButtonClicked()
    {
        box.Begin();
        ScaleBottomButton(button: null);
        Play(Intro());

        IEnumerable<Wait> Intro()
        {
            yield return Wait.Seconds(bar.StartBackToFrontAnimation());
            // IsExplained is set only by the tap on the goal hint, so this hint returns in later
            // games until the player has got that far. It stays open until the first pick, when
            // Play dismisses it.
            if (!box.IsExplained) PlayGiftHint();
            EnableCloches();
        }
    }

    private void ClickOnGift(int index)
    {
        if (isAnimationPlaying) return;
        // Kept because the box replaces the game during the pick. After a win, Game already holds
        // the rewards of the next step, while Pick has to reveal those of this one.
        var before = Game;
        var picked = box.ClickedOnGift(index);
        if (picked is { } found) Play(Pick(index, found, before));
    }

    private IEnumerable<Wait> Pick(int index, RewardDataType found, SecretBoxGame before)
    {
        var picked = myGiftStands[index];
        var isCoal = found.SelectRewardType == RewardTypes.Coal;
        // Leaves out the picked stand and the one whose coal was found earlier in this step. With
        // coal at 0 and a pick of 2, stands 1 and 3 remain. Each keeps its index, which finds its
        // reward below.
        var others = myGiftStands.Index().Where(stand => stand.Index != index && stand.Index != before.IndexOfCoalGift).ToList();
        picked.ShowMyGiftOpenAnimation(isCoal, Sparks);
        foreach (var (_, stand) in others) stand.FadeBlackShade();
        yield return Wait.Seconds(Vexo_SecretBoxStand.ReachTime + Vexo_SecretBoxStand.DoubtTime);

        if (isCoal)
        {
            picked.ShowCoal(FoundItemSize, isBurning: true);
            picked.Begin().Shake(16, 0.4);
            Stage.Sound("FuseSizzle");
            yield return Wait.Seconds(0.8);
            Stage.Sound("SecretBoxOut");
            // These lids leave without showing what they hid, because the same rewards are still
            // in play if the player continues.
            foreach (var (_, stand) in others) stand.PlayJumpOutAnimation();
            foreach (var step in OfferContinue()) yield return step;
            yield break;
        }

        Stage.Sound("SecretBoxOpenSparkle");
        var cell = new RewardCell(Ui, found, FoundItemSize);
        var item = Put(new Vexo_MoveItemInfo(Ui, cell), picked.RewardPlace.X, picked.RewardPlace.Y - 10);
        item.MoveImageToCenter();
        yield return Wait.Seconds(0.2);
        foreach (var (i, stand) in others) stand.ShowWhatItHid(before.randomizedWithFixData[i]);
        yield return Wait.Seconds(0.35);
        yield return ShowItemJumpAnimation(item, found, scale: Vexo_BoardItem.CellSize / FoundItemSize);

        // From here on, the player can collect the rewards, although the next lids are yet to come.
        if (!box.IsGrandPrizeWon)
        {
            // The cloches are still locked by Play, so this allows collecting and closing but no
            // new pick.
            isAnimationPlaying = false;
            ShowCollect();
            if (Game.currentStep == 1 && !box.IsExplained) PlayGoalHint();
        }

        bar.GotoNextStep(Game.currentStep);
        Stage.Sound("SecretBoxClose");
        foreach (var stand in myGiftStands) stand.CloseGiftBoxAndJumpBack();
        yield return Wait.Seconds(Vexo_SecretBoxStand.CloseTime);
        Stage.Sound("SecretBoxOut");
        // The extra 0.02 seconds let the stands finish leaving before BringLids calls them back.
        yield return Wait.Seconds(Vexo_SecretBoxStand.ExitTime + 0.02);
        foreach (var step in box.IsGrandPrizeWon ? GrandPrize() : NextStep()) yield return step;
    }

    /// <summary>
    /// Starts the flight and returns a wait of the same length, which the caller has to yield. The
    /// board takes the reward only on landing.
    /// </summary>
    private Wait ShowItemJumpAnimation(Vexo_MoveItemInfo item, RewardDataType reward, float scale)
    {
        Stage.Sound("SecretBoxRewardTravel");
        item.JumpTo(myBoard.GetRewardJumpPosition(reward.SelectRewardType), scale, OnItemJumpEnd);
        return Wait.Seconds(Vexo_MoveItemInfo.JumpTime);

        void OnItemJumpEnd() => myBoard.LastItemCollected(reward);
    }

    private IEnumerable<Wait> NextStep()
    {
        if (IsNewSkinGroup)
        {
            Stage.Sound("UiGoalComplete");
            var newStageText = Put(Ui.Golden(Texts["SecretBox/NewStage"], TypeSize.Title), Middle, 940);
            newStageText.Opacity = 0;
            newStageText.FadeIn(0.7).Wait(0.3).FadeOut(0.7).Then(newStageText.Remove);
            // The length of the text's fades and pause: 0.7 + 0.3 + 0.7.
            yield return Wait.Seconds(1.7);
        }
        foreach (var step in BringLids()) yield return step;
    }

    private void PlayGiftHint() =>
        ShowMessagePopup(giftOpenHint, light: new(16, 890, 1048, 330, 70), y: 620, arrows: myGiftStands.Count);

    private void PlayGoalHint()
    {
        ShowMessagePopup(goalHint, light: new(320, 350, 440, 490, 120), y: 1130);
        ButtonToCatchTouch = Body.Add(new TapAnywhere(Ui, () =>
        {
            box.IsExplained = true;
            Dismiss();
        }));
    }

    /// <summary>Brings a lid for each stand, except the one whose coal was just found.</summary>
    private IEnumerable<Wait> BringLids()
    {
        // Needed after a continue or on reopening, when no button is there. After a win the button
        // is already in place, and the call changes nothing.
        ShowCollect();
        Stage.Sound("SecretBoxIn");
        foreach (var (i, stand) in myGiftStands.Index())
        {
            // After a win the index is null, and all the stands come back. After a continue it
            // still names the coal, whose stand stays away.
            if (i != Game.IndexOfCoalGift) stand.PlayJumpInAnimation(Game.currentStep, 0.06 * i);
        }
        yield return Wait.Seconds(Vexo_SecretBoxStand.EntryTime);
        EnableCloches();
    }

    private void ShowCollect()
    {
        // An empty board gets no button, for example when coal in the first step was followed by a
        // continue.
        if (currentActiveBtn is null && Game.Board.Count > 0)
            ScaleBottomButton(Ui.MainButton(Texts["SecretBox/Collect"], CollectButtonClicked));
    }

    private void EnableCloches()
    {
        foreach (var stand in myGiftStands) stand.myButton.IsEnabled = stand.IsVisible;
    }

    /// <summary>
    /// Moves the coal to the middle of the table, and offers to continue. A player who doesn't continue loses the rewards on the board.
    /// </summary>
    private IEnumerable<Wait> OfferContinue()
    {
        gloveFoundText.Title = Texts["SecretBox/Bomb"];
        gloveFoundText.Grow(1, 0.3, AutoEase.BackOut);
        // Takes Collect away, since a stopped game can't be collected.
        ScaleBottomButton(button: null);
        yield return Wait.Seconds(0.9);
        CoalStand.GrowBigParent(centerPosTransform);
        myBoard.ChangeColorOfImage(isGrey: true);
        yield return Wait.Seconds(0.5);
        // 0 for the player's very first continue, which needs no coin counter but gets a hint at
        // the button.
        var price = box.currentContinueAmount;
        youHaveDiamondAmount.IsVisible = price > 0;
        ScaleBottomButton(ContinueButton(Ui, price, ContinueAndRetryButtonClicked));
        yield return Wait.Seconds(0.5);
        if (price == 0) ShowMessagePopup(firstTimeCoalHint, light: new(220, ButtonY - 96, 640, 188, 94), y: 1420);
    }

    /// <summary>
    /// Undoes what OfferContinue set up. The box has already stored the continue, so the same step
    /// goes on with the same rewards.
    /// </summary>
    private IEnumerable<Wait> Continue()
    {
        ScaleBottomButton(button: null);
        myBoard.ChangeColorOfImage(isGrey: false);
        gloveFoundText.Shrink(0, 0.2);
        Stage.Sound("SecretBoxOut");
        CoalStand.PlayJumpOutAnimation();
        yield return Wait.Seconds(0.4);
        foreach (var step in BringLids()) yield return step;
        youHaveDiamondAmount.IsVisible = false;
    }

    private IEnumerable<Wait> GrandPrize()
    {
        ScaleBottomButton(button: null);
        Stage.Sound("WinningJingle");
        Sparks.Play(RewardBursts.Sprinkles, LastGiftPos.X, LastGiftPos.Y);
        // A moving copy takes the place of the fixed picture at the same spot.
        GrandPrizeGoldTransform.IsVisible = false;
        var item = Put(new Vexo_MoveItemInfo(Ui, Ui.Picture("minigames/SecretGrandPrize")), LastGiftPos.X, LastGiftPos.Y);
        item.Grow(1.5f, 0.5, AutoEase.BackOut).Wait(0.4).Shrink(1, 0.5);
        // 0.5 to grow and 0.4 to rest, so the flight starts as the shrinking begins.
        yield return Wait.Seconds(0.9);
        // Only for display: the box added these coins to the stored board together with the last
        // pick.
        yield return ShowItemJumpAnimation(item, new(RewardTypes.Coin, box.Data.GrandPrizeAmount), scale: 0.45f);
        foreach (var step in BigWin()) yield return step;
    }

    private IEnumerable<Wait> BigWin()
    {
        yield return Wait.Seconds(0.8);
        OpenPanel(PanelMode.grandPrize_quit);
    }

    private void ClickedOnCloseBtn()
    {
        if (isAnimationPlaying) return;
        // Without rewards there is nothing to collect or lose, so a plain question is enough, even
        // if coal has stopped the game in its first step.
        if (Game.Board.Count == 0) OpenExitPanel();
        else OpenPanel(Game.IsStopped ? PanelMode.glove_quit : PanelMode.normal_quit);
    }

    /// <summary>
    /// Confirming ends the game itself, not just the visit to the page.
    /// </summary>
    private void OpenExitPanel() => Ui.ShowConfimationPopUp(Texts["SecretBox/Quit"], Texts["SecretBox/Exit"], CloseMenuWithoutActionButton);

    private void OpenPanel(PanelMode mode) => Ui.Open(new Vexo_SecretBoxGameOverPanel(Ui, box, this, mode), Life);

    private void ShowMessagePopup(string hint, Hole light, float y, int arrows = 1) =>
        MessagePopup = Body.Add(new Spotlight(Ui, Texts[hint], light, y, arrows));

    /// <summary>
    /// Does nothing if no hint is open. Clearing the fields lets OnTryClose reach the close
    /// button's action again.
    /// </summary>
    private void Dismiss()
    {
        MessagePopup?.Dismiss();
        ButtonToCatchTouch?.Remove();
        MessagePopup = null;
        ButtonToCatchTouch = null;
    }

    /// <summary>Replaces the button at the bottom of the page. Null only removes it.</summary>
    private void ScaleBottomButton(Button? button)
    {
        if (currentActiveBtn is { } old)
        {
            // The old button remains on the page for 0.2 seconds while it shrinks, although
            // currentActiveBtn already names its successor or null.
            old.IsSolid = false;
            old.Shrink(0, 0.2, AutoEase.BackIn).Then(old.Remove);
        }

        currentActiveBtn = button;
        if (button is not null) Put(button, Middle, ButtonY).Pop();
    }

    internal static Button ContinueButton(Ui ui, int price, Action press) => price == 0
        ? ui.MainButton(ui.Texts["SecretBox/ContinueFree"], press, 600)
        : new PriceButton(ui, ui.Texts["Button/Continue"], price, press, 600);
}
