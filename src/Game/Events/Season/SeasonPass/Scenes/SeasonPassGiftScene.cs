using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams.Scenes;

namespace Dornapel.Game.Events.Season;

/// <summary>The gift, the golden name and the frame of a buyer, which the team sees until the month ends.</summary>
public sealed class SeasonPassGiftScene : ChatScene
{
    protected override void Build()
    {
        EnterWithChat();
        var events = App.Plug(new EventsFeature()).Events!;
        var screens = App.Plug(new SeasonPassFeature()).Screens!;
        OpenHome();
        screens.OnSeasonPassPurchaseSuccessfull();
        for (var seconds = 0; seconds < 10; seconds++)
        {
            Game.Clocks.Mailbox.Settle();
            PassTime(1);
        }

        Ui.Panels[^1].Close();
        PassTime(1);

        Expect("the gift is in the chat", () => Feature.Chat!.Messages.Count(one => one.Messagetype == MessageType.RiveZuraType) == 1);
        Expect("the others see the golden name", () => Stored() is { IsPurchasedRiveZura: true, AvtarFrame: 15 });
        Step("the month ends", () => events.EndNow(EventKeys.SeasonPass));
        Expect("the golden name ends with it", () => Stored() is { IsPurchasedRiveZura: false, AvtarFrame: 0 });
    }

    private LBUserDetail? Stored() => Await(Social.UserManager.GetUserFromServerByID(Me.ID));
}
