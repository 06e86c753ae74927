/*
 * Connects the quest to the running game. PlugInto builds one event and one controller from the
 * game's events and figures, then hands out closures over that pair, so home steps, the level
 * stake and tester actions all read the same live state. Without those two sources it returns
 * early, Controller stays null and nothing is registered.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>
/// The frozen quest: a side button, the lake after every level that counts, and an invitation while the player is in no match.
/// </summary>
public sealed class FrozenQuestFeature : IFeature
{
    /// <summary>Null if the file with the figures is broken.</summary>
    public FrozenQuestController? Controller { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (app.Find<EventsFeature>()?.Events is not { } events || app.Game.Figures.Read<FrozenQuestData>() is not { } data) return;
        var quest = new FrozenQuestEvent(events, data);
        var screens = new FrozenQuestController(quest);
        Controller = screens;
        var shownEvent = screens.Shown;

        app.Sockets.HomeSteps.Add(
            new HomeStep("Frozen quest won", () => shownEvent.CanEnter && quest.CanPlayEventWinAnimation, shownEvent.UnlockedBtnClick),
            HomeStepOrder.Won);
        app.Sockets.HomeSteps.Add(new FrozenQuestAnimationPlayer(quest, shownEvent), HomeStepOrder.Reminder + 10);
        // The stake is worked out at each call. Outside a running match it is null, so a level
        // carries no penguin then.
        app.Sockets.LevelStakes.Add(() => quest.frozenQuestEventState == FrozenQuestEventState.EVENT_ONGOING
            ? new("drops/Penguin", amount: 1) { Standing = $"{quest.Streak}/{quest.Target}" }
            : null);

        AddTesterAction("Add a win", () => quest.AddWins(1));
        AddTesterAction("Lose the match", quest.Lose);
        AddTesterAction("An hour later", () => quest.AddEventMinutes(-60)); // Moves the quest's dates back, not the clock forward.
        AddTesterAction("Log its dates", quest.frozenQuestEventTimeHandler.DebugStartAndEndDates);
        app.Sockets.TesterActions.Add(new(TesterAction.Clearing, "Frozen quest", quest.ClearData) { Icon = "minigames/ButtonFrozenQuest" });
        AddTesterAction("Show the matchmaking", screens.ShowMatchmakingAnimation);
        // A leap goes from a floe to the one after it. With a target of 7 and 7 wins, the start is
        // held at 6, since there is no floe 8 to land on.
        AddTesterAction("Show a leap", () => OpenLake().Tst_PlayerTranslateToNextCheckpoint(Math.Min(quest.Streak, quest.Target - 1)));
        AddTesterAction("Show a fall", () => OpenLake().Tst_PlayerLoseEventAnimation(quest.Streak));
        AddTesterAction("Show the result", ShowResult);

        FrozenQuestMainPopupUI OpenLake() => app.Ui.Open(new FrozenQuestMainPopupUI(screens));

        void ShowResult() => app.Ui.Open(new FrozenQuestResultPanelUI(screens, granted: null, quest.GetTotalPlayersLeft(quest.Target)));

        void AddTesterAction(string name, Action run) => app.Sockets.TesterActions.Add(new(shownEvent.Face.Name, name, run));
    }
}
