/*
 * Builds both faces of the dialog at once, the offer to join and the notice that the quest is
 * over, and shows one of them. The choice hangs on CanCreateNewMatchmaking alone and is made again
 * in the followed callback, so the dialog changes over by itself if the time to join runs out
 * while it is open.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>Invites the player to a match, or says that the quest is over and when the next one begins.</summary>
public sealed class FrozenQuestInfoPopUpUI : Dialog
{
    public TextButton PlayButton { get; }

    public FrozenQuestInfoPopUpUI(FrozenQuestController screens) : base(screens.Ui, screens.Shown.Title, Theme.Blue.Framed)
    {
        var ui = screens.Ui;
        var quest = screens.Quest;
        var data = screens.Quest.frozenQuestData;
        SetFigure("minigames/FrozenTreasure", 560, hiddenHeight: 0);
        AddHelp(() => screens.Shown.OpenHelp());
        // The first entry is null when there is no last result to tell, either because the face
        // has no LastResult or because it returns null.
        var eventStartText = new Column(Gap.Medium,
            screens.Shown.Face.LastResult?.Invoke() is { } result ? ui.Caption(result) : null,
            ui.Inset(ui.Picture("rewards/CoinBunch", 130),
                ui.Text(Texts["FrozenQuest/Prize", ("coins", ui.Texts.ToFormat(data.TotalRewardCoins))], TypeSize.Large)),
            ui.Text(Texts["FrozenQuest/Field", data.TotalNumberOfPlayersThatCanJoin]),
            ui.Text(Texts["FrozenQuest/Start", quest.Target]))
        {
            FillsWidth = true,
        };

        var eventOverText = ui.Text(Texts["FrozenQuest/Over"]);
        PlayButton = ui.MainButton(Texts["FrozenQuest/Join"], OnButtonClick_Play);
        var okButton = ui.MainButton(Texts["Button/Ok"], Close);
        var timeText = ui.Caption("", TypeSize.Small);
        // One clock serves both faces, as it counts to the quest's next change. The caption above
        // it says what that change is.
        var clock = new CountdownChip(ui, () => quest.NextChange, ChipLook.Sunken)
        {
            Form = screens.Shown.Face.TimerForm,
        };

        Content.Put(
            new Column(Gap.Tiny, timeText, clock),
            eventStartText, eventOverText, PlayButton, okButton,
            ui.Game.Options.IsTester ? new FrozenQuestDatesParser(ui, quest.frozenQuestEventTimeHandler) : null);

        ui.Follow(this, () =>
        {
            // A closing dialog keeps its last look. Otherwise a change of canJoin, such as after a
            // press on Play, could swap the offer for the notice on the way out.
            if (IsClosing) return;
            var canJoin = quest.CanCreateNewMatchmaking;
            eventStartText.IsVisible = canJoin;
            PlayButton.IsVisible = canJoin;
            eventOverText.IsVisible = !canJoin;
            okButton.IsVisible = !canJoin;
            timeText.Words = Texts[canJoin ? "FrozenQuest/TimeToJoin" : "Events/StartsIn"];
        });

        void OnButtonClick_Play()
        {
            screens.OnCheckForNewMatchmaking();
            Close();
        }
    }
}
