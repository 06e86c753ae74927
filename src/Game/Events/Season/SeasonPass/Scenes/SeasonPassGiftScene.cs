using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams.Scenes;

namespace Dornapel.Game.Events.Season;

/// <summary>A player buys the pass. The team gets a gift, and sees the player's name and frame in gold until the month ends.</summary>
public sealed class SeasonPassGiftScene : ChatScene
{
    protected override void Build()
    {
        EnterWithChat();
        var events = App.Plug(new EventsFeature()).Events!;
        var screens = App.Plug(new SeasonPassFeature()).Screens!;
        OpenHome();
        screens.OnSeasonPassPurchaseSuccessfull();
        // Gives the gift time to be sent, the animation of the purchase to end, and the page of the pass to open.
        for (var seconds = 0; seconds < 10; seconds++)
        {
            Game.Clocks.Mailbox.Settle();
            AdvanceTime(1);
        }

        Ui.Panels[^1].Close();
        AdvanceTime(1);

        Expect("the gift is in the chat", () => Feature.Chat!.Messages.Count(one => one.Messagetype == MessageType.RiveZuraType) == 1);
        Expect("the others see the golden name and frame", () => Stored() is { IsPurchasedRiveZura: true, AvtarFrame: 15 });
        Step("the month ends", () => events.EndNow(EventKeys.SeasonPass));
        Expect("the golden name and frame end with it", () => Stored() is { IsPurchasedRiveZura: false, AvtarFrame: 0 });
    }

    private LBUserDetail? Stored() => Await(Social.UserManager.GetUserFromServerByID(Me.ID));
}
