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
        // A message counts the stickers from 0, and their buttons from 1.
        Expect("the team has it", () => Feature.Chat!.Messages.Single().Message == "7");
    }
}
