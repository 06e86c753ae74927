/*
 * Greets the player once per rush, with the time left and a button to the event's page. The
 * greeting is stored as seen when it opens, so closing it in another way than by the button counts
 * too.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.Season;

/// <summary>Announces a new rush, and leads to its page.</summary>
public sealed class Vexo_CookRushEventUnlockUIView : Dialog
{
    public TextButton PlayButton { get; }

    private readonly Vexo_CookRushEvent santaFortuneEvent;

    public Vexo_CookRushEventUnlockUIView(Ui ui, Vexo_CookRushEvent santaFortuneEvent, Vexo_MyEventsInitializer shown)
        : base(ui, shown.Title, Theme.Green)
    {
        this.santaFortuneEvent = santaFortuneEvent;
        Name = "CookRushGreeting";
        PlayButton = ui.MainButton(Texts["Button/Play"], OnButtonClick_OK);
        var eventOverTimerText = new CountdownChip(ui, () => santaFortuneEvent.EndsAt, ChipLook.Dark);
        // The rush can run out while the dialog is open, and there is then nothing left to play
        // for.
        eventOverTimerText.Ended += () => PlayButton.Words = Texts["Button/Continue"];
        SetFigure("characters/ChefCheer", 520);
        Content.Put(eventOverTimerText, ui.Showpiece("season/CookRushPan", 400), ui.Text(Texts["CookRush/Greeting"]), PlayButton);
        AddHelp(() => shown.OpenHelp());

        void OnButtonClick_OK()
        {
            Close();
            // Leads to the page and not back here, because Opened has already ended IsGreetingDue.
            shown.UnlockedBtnClick();
        }
    }

    protected override void Opened() => santaFortuneEvent.OnParticipationPopUpShowed();
}
