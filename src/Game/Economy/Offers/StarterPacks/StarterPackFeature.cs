/*
 * Connects the rotation in Vexo_StarterPackScript to the home screen, if its figures are valid.
 * Coming home starts or resumes the rotation, which then moves itself on by a timer. The side
 * button reads its state from the same object, and both the button and a tester action open the
 * panel through SpawnStarterPack.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>The packs that are offered one after another, on a side button with a countdown.</summary>
public sealed class StarterPackFeature : IFeature
{
    public const string ButtonName = "Starter pack";

    /// <summary>Null if the figures of the starter packs are invalid.</summary>
    public Vexo_StarterPackScript? Packs { get; private set; }

    public void PlugInto(GameApp app)
    {
        var ui = app.Ui;
        var game = app.Game;
        if (game.Figures.Read<StarterPackData>() is not { } data) return;
        game.Days.Remember(DBKeys.LastOpenStarterPack);
        var packs = new Vexo_StarterPackScript(app, data);
        Packs = packs;
        app.OnComingHome(() =>
        {
            if (packs.IsUnlocked) packs.ChooseStarterPackOffer();
        });
        app.Sockets.SideButtons.Add(
            new(ButtonName, "shop/SideStarterPack", CheckForButtonEnable, OnButtonClick_StarterPack) { PrefersRight = true },
            SideOrder.StarterPack);
        app.Sockets.TesterActions.Add(new("Starter packs", "Forget the last purchase", packs.ForgetPurchase));
        app.Sockets.TesterActions.Add(new("Starter packs", "Open it, once a day", () =>
        {
            // This has to come before CheckForNewDay, which stores today as used: a call from
            // another scene would otherwise spend the day's opening without showing anything.
            if (app.Scene.Kind != MyScenes.LevelScene) return;
            var isFirstToday = packs.CheckForNewDay();
            if (isFirstToday) SpawnStarterPack(() => ui.Toast("Offered for today"));
        }));
        app.Sockets.TesterActions.Add(new("Starter packs", "Forget the openings", packs.ForgetOpenings));

        // For the one second between two offers, the button stays and shows zero. Otherwise, the buttons below it would jump up and down.
        SideButtonState? CheckForButtonEnable()
        {
            // Packs that were bought last or are cooling down don't count, so the button has no
            // state once none of the pattern's packs can be offered.
            if (!packs.IsUnlocked || !packs.CanShowAnyStarterPack) return null;
            return new()
            {
                EndsAt = game.Calendar.Now + packs.GetRemaningTime(),
                Caption = ui.TimeLeft(TimeSpan.Zero, TimerTextStringType.EVENT_TEXT_FORMAT),
            };
        }

        void OnButtonClick_StarterPack()
        {
            // The last second of an offer counts as the pause between two: with 0.4 seconds left,
            // the player gets the message instead of a panel that would close at once.
            if (packs.GetRemaningTime().TotalSeconds < 1) ui.Toast("Wait For Next Offer To Start Soon!");
            else SpawnStarterPack();
        }

        void SpawnStarterPack(Action? closeAction = null)
        {
            if (app.Scene.Kind != MyScenes.LevelScene || app.SceneController.IsLoadingState) return;
            // Keeps a pack whose time is still running and otherwise starts the next one, so the
            // pack read below is null only if none can be offered.
            packs.ChooseStarterPackOffer();
            if (packs.currentOfferPackData is not { } pack) return;
            game.SPrefs.SetInt(Vexo_StarterPackStaticVariables.StarterPackLevelKey, Vexo_StarterPackStaticVariables.UnreadValue);
            // When the pack's time ends, the panel closes and this method runs again for the next
            // pack. That call passes no closeAction, so the caller's action belongs to the first
            // panel only and doesn't run again for later ones.
            ui.Open(new Vexo_CommonOfferPackPanelController(ui, packs, pack, ended: () => SpawnStarterPack())).Closed += closeAction;
        }
    }
}
