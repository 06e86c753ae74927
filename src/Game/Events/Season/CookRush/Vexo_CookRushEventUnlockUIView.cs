using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>Greets a new rush, and leads to its cakes.</summary>
public sealed class Vexo_CookRushEventUnlockUIView : Dialog
{
    public TextButton PlayButton { get; }

    private readonly Vexo_CookRushEvent rush;

    public Vexo_CookRushEventUnlockUIView(Ui ui, Vexo_CookRushEvent rush, Vexo_MyEventsInitializer shown)
        : base(ui, shown.Title, Theme.Green)
    {
        (this.rush, Name) = (rush, "CookRushGreeting");
        PlayButton = ui.MainButton(Texts["Button/Play"], () =>
        {
            Close();
            shown.UnlockedBtnClick();
        });
        var clock = new CountdownChip(ui, () => rush.EndsAt, ChipLook.Dark);
        clock.Ended += () => PlayButton.Words = Texts["Button/Continue"];
        SetFigure("characters/ChefCheer", 520);
        Content.Put(clock, ui.Showpiece("season/CookRushPan", 400), ui.Text(Texts["CookRush/Greeting"]), PlayButton);
        AddHelp(() => shown.OpenHelp());
    }

    protected override void Opened() => rush.OnParticipationPopUpShowed();
}
