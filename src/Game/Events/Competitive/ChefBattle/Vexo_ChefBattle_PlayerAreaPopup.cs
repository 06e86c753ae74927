/*
 * Redraws itself from the controller's state instead of reacting to single events. SetEventState
 * is followed while the popup lives: it compares a snapshot of the duel and the offer with the
 * last one drawn, and shows the offer, the running duel or the result. The play button either
 * leads to the next level or starts a duel, and then OpponentProfileChanger plays the search.
 * During the search isFinding holds SetEventState back, so the routine has to clear the flag
 * before it asks for a redraw. A second routine watches the cloud record, which can end the duel
 * early.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Competitive;

/// <summary>Offers a duel or shows the running one. When the duel's time is up, the result replaces this popup.</summary>
public sealed class Vexo_ChefBattle_PlayerAreaPopup : BattleArena
{
    private const string Initial_StartQuote = "Find An Opponent And Double Your Coins!";
    private const string AfterJoined_StarQuote = "Use More Level Than your Opponent To win!";
    private const double FlickerSeconds = 0.1;

    public Label QuoteText { get; }

    /// <summary>
    /// The values behind the last drawing, null before the first one. The fee and the offer are
    /// included because they change the button even while there is no duel.
    /// </summary>
    private (EventState State, int Player, int Opponent, int Fee, bool IsOffered)? shown;
    /// <summary>
    /// True while strangers flicker past. The duel is already stored by then, so without this flag
    /// SetEventState would reveal the opponent at once.
    /// </summary>
    private bool isFinding;

    public Vexo_ChefBattle_PlayerAreaPopup(ChefBattleFeature battle) : base(battle)
    {
        var _30MinTimerText = Body.Add(new Chip(Ui, "ui/Timer", "", width: 290) { Place = new(Middle, 226) });
        QuoteText = Ui.OneLine("", TypeSize.Small + 4);
        Body.Add(new Row(Gap.None, QuoteText) { Ground = Ui.Art["ui/PanelSmall"], Size = new(950, 120), Padding = new(40, 0) })
            .Place = new(Middle, 1110);
        PlayButton.Pressed += PlayBtnClick;
        Ui.Follow(this, () =>
        {
            var end = battle.Event.EndsAt;
            _30MinTimerText.IsVisible = !end.IsNever;
            // Without a duel, the time left is that of the event, in the event's own form. With a
            // running duel, it is the duel's.
            _30MinTimerText.Words = Ui.TimeLeft(
                end, Controller.Duel is null ? battle.Shown.Face.TimerForm : TimerTextStringType.DIGITAL_TEXT_FORMAT,
                Texts["Time/Finished"]);
        });
    }

    protected override void Opened()
    {
        Ui.Follow(this, SetEventState);
        Clock.Run(UpdateLightningClashEventMatchTimer(), Life);
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        CurrentProfileParent.Unroll();
        OpponentProfileParent.Unroll();
    }

    private void SetEventState()
    {
        var duel = Controller.Duel;
        var current = (duel?.State ?? EventState.NotActivate, duel?.CurrentScore ?? 0, duel?.OppponentScore ?? 0, Controller.Fee,
            Battle.Event.IsOffered);
        // Once a result was handed over, nothing more is drawn here. Otherwise claiming it, which
        // removes the duel, would count as a change and bring back the offer.
        var isResultShown = shown?.State is EventState.Win or EventState.Loss;
        if (!IsOpen || isFinding || isResultShown || current == shown) return;

        shown = current;
        if (duel is null) ShowOffer();
        else if (duel.State != EventState.Running) HandOver(new Vexo_ChefBattle_WinPopup(Battle, duel));
        else
        {
            SetLightningClashUsers(duel, minShare: 0.3);
            QuoteText.Words = Texts[AfterJoined_StarQuote];
            PlayButton.Words = Texts["Button/Play"];
        }
    }

    /// <summary>Shows the result once the cloud record says that the match is over.</summary>
    private IEnumerable<Wait> UpdateLightningClashEventMatchTimer()
    {
        var match = Battle.Event.CloudRecord;
        // Waiting for an ongoing match first means that a record which is already completed when
        // the popup opens doesn't trigger a result.
        yield return Wait.Until(() => match.lightningClashEventMatchState == LightningClashEventMatchState.MATCH_ONGOING, every: 1);
        yield return Wait.Until(
            () => !isFinding && match.lightningClashEventMatchState == LightningClashEventMatchState.MATCH_COMPLETED, every: 1);
        OnEventMatchTimerFinished();
    }

    private void OnEventMatchTimerFinished()
    {
        // Moves the end of a running duel to now, so its state becomes Win or Loss by the current
        // scores. It does nothing if the duel is already over or missing.
        Controller.EndNow();
        // If there is a duel, SetEventState shows its result.
        if (Controller.Duel is not null || !IsOpen) return;
        // The cloud record's match may have no duel in this game. Then the result shows no points and pays nothing.
        var stranger = new LightningClashUser { DisplayName = Texts["Opponent"].ToString() };
        HandOver(new Vexo_ChefBattle_WinPopup(Battle, new(Myself(), stranger, Ui.Game.Calendar.Now, IsStartTimerOver: true)));
    }

    private LightningClashUser Myself() => new LightningClashUser().AsPlayer(Ui.Game.SPrefs);

    private void ShowOffer()
    {
        CurrentProfileParent.Show(Myself(), isPlayer: true);
        OpponentProfileParent.ShowStranger();
        // Also stores whether this start is free. The fee is 0 until the free start of the period
        // has been used.
        var fee = Controller.OfferStart();
        QuoteText.Words = Texts[Initial_StartQuote];
        PlayButton.IsCostly = fee > 0;
        var price = fee == 0 ? Texts["Free!"].In(Ink.Gold) : Words.Join(Words.Icon(Ui.Art["rewards/Coin"]), $" {fee}");
        PlayButton.Words = Battle.Event.IsOffered ? Words.Join(Texts["Start"], "  ", price) : Texts["Time/Finished"];
    }

    private void PlayBtnClick()
    {
        // The order matters: being offline blocks even a running duel, while a running duel can be
        // continued after the event's period has ended, because it is checked before the offer.
        if (Ui.Game.GameUtilities.IsInternetOff) Ui.Toast(ToastMessage.Offline);
        else if (Controller.Duel is not null)
        {
            Close();
            Vexo_ShowPlayPopup.RaiseOnShowPlayPopUp(Battle.Community.App);
        }
        else if (!Battle.Event.IsOffered) Ui.Toast("Event is Over! Please Wait for The Event to Start Again!");
        else
        {
            // Takes the fee and stores the duel with its rival in one write. The search that
            // follows only delays showing a rival who is already chosen, and the duel's time is
            // running meanwhile.
            var hasStarted = Controller.ActivateLightningClash();
            if (hasStarted) Clock.Run(OpponentProfileChanger(), Life);
            else Ui.Toast("You don't have enough coins!");
        }
    }

    /// <summary>Shows one stranger after another, and then the opponent.</summary>
    private IEnumerable<Wait> OpponentProfileChanger()
    {
        using var block = Ui.Block("an opponent is found", Life);
        var dice = Ui.Game.DiceFor("faces");
        var people = Battle.Community.Social.teamModuleScriptable;
        isFinding = true;
        QuoteText.Words = Texts["Finding Opponent..."];
        PlayButton.Words = Texts["Button/Play"];
        Whisks.MoveApart();

        // The range may start at 0, so the added 0.4 seconds guarantee about four strangers. A
        // draw of 2 gives 2.4 seconds, or about 24 faces.
        var seconds = Controller.Data.AnimationFindOpponentTimeRange.Draw(dice) + 0.4;
        for (var left = seconds; left > 0; left -= FlickerSeconds)
        {
            OpponentProfileParent.ShowStranger(dice.Next(1, people.Avatars), dice.Next(people.Frames));
            Stage.Sound("SecretBoxScroll");
            yield return Wait.Seconds(FlickerSeconds);
        }

        // Must come before SetEventState, which returns early while the flag is set. The direct
        // call puts the real opponent in place before the face is animated.
        isFinding = false;
        SetEventState();
        OpponentProfileParent.Face?.DoClickAnimation();
        Whisks.Clash();
        Stage.Sound("HammerReachUpperBar");
        // Input stays blocked until the whisks have clashed.
        yield return Wait.Seconds(0.45);
    }
}
