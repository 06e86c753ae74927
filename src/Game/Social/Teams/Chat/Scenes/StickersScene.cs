using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Teams.Scenes;

public sealed class StickersScene : ChatScene
{
    protected override void Build()
    {
        EnterWithChat();
        OpenHome();
        Ui.PopupManager.WhichPopupOn(SelectPopup.ChooseStickerPopup, isOffOtherPopup: false);

        LetTimePass("wait");
        Step("choose one", () => Tap("Sticker 8"));
        Step("send it", () => Tap("Send"));
        // Stickers are numbered from 0 in messages, but from 1 on their buttons.
        Expect("the team has it", () => Feature.Chat!.Messages.Single().Message == "7");
    }
}
