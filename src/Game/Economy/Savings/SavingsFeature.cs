/*
 * Builds one PiggyBank from the savings figures and hooks it into the level listeners, the won
 * panel, the side buttons, the steps on coming home and the tester actions. The closures made in
 * PlugInto share that bank and ask it for its state when they run. A change of the pot raises
 * PiggyBankDataSet, and SetPiggyBankData then reports to the inbox. Coming home raises the same
 * signal once the savings are unlocked.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>The chef's savings: a side button, a bar on the won panel, and an offer on coming home when the pot is full.</summary>
public sealed class SavingsFeature : IFeature
{
    public const string ButtonName = "Savings";

    /// <summary>Null if the figures of the savings are invalid.</summary>
    public PiggyBank? PiggyBank { get; private set; }

    /// <summary>
    /// Kept for the life of the feature, because its status is also the memory by which
    /// SetPiggyBankData knows that the pot was full.
    /// </summary>
    private readonly EventInfo thisEvent = new()
    {
        eventName = "Chef's Savings",
        eventIconSprite = "shop/SideSavings",
        eventCollectMessage = "Your savings are full!",
    };

    public void PlugInto(GameApp app)
    {
        var ui = app.Ui;
        var game = app.Game;
        var sockets = app.Sockets;
        // With invalid figures nothing is registered, and PiggyBank stays null.
        if (game.Figures.Read<SavingsData>() is not { } data) return;
        var bank = new PiggyBank(app, data);
        PiggyBank = bank;
        thisEvent.eventAction = () => OpenClosePiggyBankPanel();
        sockets.LevelListeners.Add(bank, LevelListenerOrder.Last);
        // A pot that was already full gains nothing, so LastAdded is 0 then, and the second
        // condition keeps the bar on the panel.
        sockets.WonInserts.Add(width => bank.LastAdded > 0 || bank.IsCurrentPotFull ? new PiggyBankIconHandler(ui, bank, width) : null);
        sockets.SideButtons.Add(
            new(ButtonName, "shop/SideSavings", State, () => OpenClosePiggyBankPanel()) { PrefersRight = true }, SideOrder.Savings);
        sockets.HomeSteps.Add(
            new HomeStep("Vexo_ChefsSavingsUnlockOpen", () => bank.IsUnlocked && bank.IsCurrentPotFull, OpenClosePiggyBankPanel),
            OfferOrder.Savings);
        sockets.TesterActions.Add(new("Savings", "Fill the pot", () => bank.SetPot(bank.GetMaxLimit())));
        sockets.TesterActions.Add(new("Savings", "Save a level's coins", bank.IncreasePotAmount));
        sockets.TesterActions.Add(new("Savings", "Empty the pot", bank.ResetPiggyBankPot));
        bank.PiggyBankDataSet.Listen(SetPiggyBankData, app.Life);
        app.OnComingHome(OnStartTask);

        SideButtonState? State() => !bank.IsUnlocked ? null
            : !bank.IsFullOrCanGrow ? new() { Caption = ui.Texts["Home/MoreSoon"] }
            : new() { CanCollect = bank.IsCurrentPotFull, Progress = bank.Fill, Caption = PiggyBankIconHandler.TextOf(ui, bank) };

        // Opens the panel. The callback runs when the panel closes.
        void OpenClosePiggyBankPanel(Action? closeCallBack = null) =>
            ui.Open(new Vexo_ChefsSavingsController(ui, bank)).Closed += closeCallBack;

        // Tells the inbox whether the pot is full.
        void SetPiggyBankData()
        {
            // Reports a full pot, and the change from full to not full, but no growth in between.
            // At 3200 of 5000 nothing is sent; at 5000 the status becomes completedAndCanCollect;
            // after the break, at 0, it becomes completedAndCollected, and later raises are silent
            // until the pot is full again.
            var wasFull = thisEvent.status == EventStatus.completedAndCanCollect;
            if (!bank.IsCurrentPotFull && !wasFull) return;
            thisEvent.status = bank.IsCurrentPotFull ? EventStatus.completedAndCanCollect : EventStatus.completedAndCollected;
            game.Vexo_GameDelegates.Raise_OnEventDataUpdate(thisEvent);
        }

        void OnStartTask()
        {
            CheckBtn();
            if (bank.IsUnlocked) bank.PiggyBankDataSet.Raise();
        }

        void CheckBtn() => game.MyDB.IsPiggyBankAvailable = bank.IsUnlocked;
    }
}
