/*
 * Presses two inbox rows while signed out and then signed in, starting with 4 lives, and counts
 * the removals in taken.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy.Scenes;

public sealed class ReceivedLivesScene : UiScene
{
    protected override void Build()
    {
        var lives = Game.HeartRefillTimer;
        var taken = 0;
        lives.SetLifeAmount(4);
        CollectableLifeMessage first = Row("Amara"), second = Row("Kenji");
        Ui.Open(new Dialog(Ui, Ui.Texts["Lives/Inbox"])).Content.Put(first, second);

        Step("take one, not signed in", () => Click(first.AddButton));
        Expect("it stays in the inbox", () => taken == 0 && lives.GetLife == 4);
        Step("sign in and press both", () =>
        {
            Game.GameUtilities.SetLogin();
            Click(first.AddButton);
            // The first press has filled the lives, so this one is refused and taken stays at 1.
            Click(second.AddButton);
        });
        Expect("the first fills the lives and ends the countdown, so the second stays in the inbox",
            () => taken == 1 && lives.IsFull && lives.Left == TimeSpan.Zero);

        // The message counts as waiting throughout, so only the sign-in and the state of the lives
        // can stop a press.
        CollectableLifeMessage Row(string name) => new(Ui, name, "26/12/2026", isWaiting: () => true, removeFromInbox: () => taken++);
    }
}
