using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Chance;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>Leads from one screen of the quest to the next.</summary>
public sealed class FrozenQuestController
{
    public FrozenQuestEvent Quest { get; }

    public Vexo_MyEventsInitializer Shown { get; }

    public Faces Faces { get; }

    public Ui Ui => Quest.Events.App.Ui;

    public FrozenQuestController(FrozenQuestEvent quest)
    {
        Quest = quest;
        Faces = new(quest.Events.App);
        Shown = quest.Events.Show(quest, new("Frozen quest", OnButtonClick_Play)
        {
            // A won match is shown by a homecoming step of its own.
            OpensByItself = () => !quest.CanPlayEventWinAnimation
                && (quest.HasClaimAvailable || quest.CanPlayLevelProgressAnimation(canResetValue: false)),
            TimerForm = TimerTextStringType.DIGITAL_CLOCK_FORMAT,
            LastResult = () => quest.WinsOfExpiredMatch is { } wins
                ? Ui.Texts["FrozenQuest/RanOut", ("won", wins), ("all", quest.Target)] : null,
            Button = state => state with
            {
                Progress = quest.frozenQuestEventState == FrozenQuestEventState.EVENT_ONGOING ? (float)quest.Streak / quest.Target : null,
            },
            Help =
            [
                ("people/Streak", "FrozenQuest/Help1"), ("minigames/FrozenSplash", "FrozenQuest/Help2"),
                ("minigames/FrozenTreasure", "FrozenQuest/Help3"),
            ],
        });
    }

    /// <summary>Creates the screen that fits the state of the quest. Null if there is none.</summary>
    public Popup? OnButtonClick_Play()
    {
        Quest.Game.Calendar.CheckForTimeMismatchAndOpenPopUpIfMismatch();
        return Quest.frozenQuestEventState switch
        {
            FrozenQuestEventState.NONE => null,
            FrozenQuestEventState.READY_TO_START_EVENT or FrozenQuestEventState.EVENT_FINISHED => new FrozenQuestInfoPopUpUI(this),
            _ => new FrozenQuestMainPopupUI(this),
        };
    }

    /// <summary>Starts a match if there is one to start, and opens the next screen.</summary>
    public void OnCheckForNewMatchmaking()
    {
        var hasStarted = Quest.OnCheckForNewMatchMakingData();
        if (hasStarted) ShowMatchmakingAnimation();
        else if (OnButtonClick_Play() is { } screen) Ui.Open(screen);
    }

    public void ShowMatchmakingAnimation() => Ui.Open(new FrozenQuestMatchmakingPanelUI(this));

    /// <summary>Pays the prize of a won match, and then shows it.</summary>
    public void ShowEventWinAnimation()
    {
        var winners = Quest.GetTotalPlayersLeft(Quest.Target);
        var granted = Quest.CollectEventRewards();
        if (granted is not null) Ui.Open(new FrozenQuestResultPanelUI(this, granted, winners));
    }

    /// <summary>Creates the figure of a player. A rival keeps the same face during a match, and number 0 is the player.</summary>
    public FrozenQuestPlayerUI Figure(int number, float scale)
    {
        var dice = new Dice((ulong)(Quest.FrozenQuestPlayerPrefs?.randomSeed ?? 0), "rivals");
        var firstAvatar = dice.Next(1000);
        var lookDice = new Dice(dice.NextSeed(), $"{number}");
        // Every seventh avatar is used, so that neighbours look different.
        var look = Faces.PickRandom(lookDice) with { Avatar = Faces.RivalAvatar(firstAvatar + number * 7) };
        const float Size = FrozenQuestPlayerUI.FaceSize;
        var face = number == 0 ? Faces.Own(Size) : Faces.Of(look, Size);
        return new(Ui, face, isSelf: number == 0) { Scale = scale };
    }
}
