/*
 * Sums up a rush whose time has run out or whose chests are all claimed. The numbers and pictures
 * are read from the event once, while the panel is built, and don't change while it is open.
 * Opening the panel has a lasting effect on the event, so it shouldn't be opened merely as a
 * preview.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>Shows how many chests a rush has brought, and when the next rush begins.</summary>
public sealed class Vexo_CookRushEventEndPanel : Dialog
{
    private readonly Vexo_CookRushEvent rush;

    public Vexo_CookRushEventEndPanel(Ui ui, Vexo_CookRushEvent rush) : base(ui, ui.Texts["Event/CookRush"], Theme.Green)
    {
        this.rush = rush;
        Name = "CookRushEnd";
        // Steps are claimed in order, so the count also tells which chests to draw open: with 2 of
        // 5, those of stages 0 and 1.
        var claimedChests = rush.CurrentCompletedSteps;
        var totalChests = rush.Steps.Count;
        var chests = rush.Steps.Select((step, stage) => new Sprite(ui.Art.GetChestSpirte(step.Chest!.Value, isOpen: stage < claimedChests))
        {
            Size = new(124),
            Opacity = stage < claimedChests ? 1 : 0.4f,
        });
        var santasFortuneClaimedChestCountText = ui.Text($"{claimedChests}/{totalChests}", TypeSize.Title);

        // NextRush is null if the event's days don't outlast the break. A text then takes the
        // place of the countdown.
        Content.Put(
            ui.Showpiece("season/CookRushPan", 300),
            ui.Text(Texts[rush.OverText], TypeSize.Large),
            ui.Inset(new Column(Gap.Tiny, ui.Caption(Texts["CookRush/Opened"]), santasFortuneClaimedChestCountText,
                new Row(Gap.Small, chests))),
            rush.NextRush is { } next
                ? new Row(Gap.Small, ui.Caption(Texts["CookRush/Next"], TypeSize.Small),
                    new CountdownChip(ui, next, ChipLook.Dark) { EndWords = Texts["Time/Now"] })
                : ui.Caption(Texts["Event is Over! Please Wait for The Event to Start Again!"], TypeSize.Small),
            ui.MainButton(Texts["Button/Continue"], Close));
    }

    // Stores that the player has seen the result, so that it doesn't open again.
    protected override void Opened() => rush.OnEventEndInitialized();
}
