/*
 * Lays out one inbox message and chooses its picture, colours and button in the constructor, from
 * the message's kind, version and rewards. A press on the claim button asks the handler to pay the
 * gift, and ShowResult reports the outcome once that has finished. The claimed look comes from one
 * method, whether the gift was collected earlier or just now.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Inbox;

/// <summary>The card of a message, with a version number, a gift to claim or a button to update the game.</summary>
internal sealed class Vexo_InboxMessageCard : InboxCard
{
    /// <summary>
    /// Used as the key in the table of texts, with the version filled in for the placeholder.
    /// </summary>
    private const string versionString = "Version:{0}";
    private const string VersionPlaceholder = "0";

    private readonly Vexo_InboxHandler handler;
    private readonly Vexo_InboxMessage message;
    private readonly Node rewardImage;
    private readonly Column rewardPart = new(Gap.None) { Width = 200 };
    /// <summary>
    /// True from the press until ShowResult, so that a second press can't start another claim.
    /// </summary>
    private bool isClaiming;

    public Vexo_InboxMessageCard(Ui ui, Vexo_InboxHandler handler, Vexo_InboxMessage message) : base(ui)
    {
        this.handler = handler;
        this.message = message;
        var rewards = message.Rewards;

        rewardImage = rewards.Count > 0
            ? PictureOf(rewards, 124)
            : ui.Picture(message.IsPatchNote ? "quests/TabNews" : "quests/TabMessage", 132);
        // Several rewards are drawn as a chest that lists them when pressed, so only a single one
        // shows its amount here.
        if (rewards is [var reward]) rewardImage.Add(ui.Heading($"+{AmountOf(reward)}", TypeSize.Body)).Anchor = new(0.5f, 0.96f);
        var rewardImageHolder = new Column(Gap.None, rewardImage) { Width = 144 };

        var text = ui.Text(message.Words, TypeSize.Small, Align.Left);
        var versionNumber = message is { IsPatchNote: true, version: not "" }
            ? ui.Caption(ui.Texts[versionString, (VersionPlaceholder, message.version)], TypeSize.Tiny, Align.Left) : null;
        Put(
            rewardImageHolder,
            new Column(Gap.Tiny, text, versionNumber) { FillsWidth = true, Align = Align.Left });
        if (message.IsPatchNote)
        {
            Ground = ui.Art["ui/CardIce"];
            text.Colour = Theme.Blue.Rim;
            versionNumber?.Colour = Colour.Of("#3f7fc0");
        }

        // A version has two uses: a patch note shows it as a number, while another message without
        // rewards offers the update, if there is a store link.
        var isAboutUpdate = message is { IsPatchNote: false, version: not "" } && rewards.Count == 0;
        if (isAboutUpdate && new SettingPanelLinks(ui).StoreLink is not null)
            Put(ui.SmallButton(ui.Texts["Rooms/Update"], OnUpdateButtonClick, width: 200));

        // Patch notes end here too, because their rewards are always empty.
        if (rewards.Count == 0) return;
        Put(rewardPart);
        if (handler.IsCollected(message)) ShowRewardClaimedImage();
        else rewardPart.Put(ui.SmallButton(ui.Texts["Claim"], OnRewardCollectClicked, width: 200));
    }

    private void OnUpdateButtonClick()
    {
        var links = new SettingPanelLinks(Ui);
        links.Open(links.StoreLink);
    }

    private void OnRewardCollectClicked()
    {
        // A gift of 200 coins and 2 lives needs room for 2. Without it the whole claim is held
        // back, coins included.
        var lives = message.Rewards.Sum(one => one.SelectRewardType == RewardTypes.Life ? one.Amount : 0);
        if (Ui.Game.GameUtilities.IsInternetOff) Ui.Toast("Please connect to internet to claim reward!");
        else if (!Ui.Game.HeartRefillTimer.HasRoomFor(lives)) Ui.Toast("Inbox/NoRoomForLives");
        else if (!isClaiming)
        {
            isClaiming = true;
            Ui.Loader.On();
            // Tied to the stage's root rather than the card, or the loader would stay on if the
            // card went first.
            handler.MakeUserMessageRewardClaimed(message.Id).ThenWith(Ui.Stage.Root.Life, Ui.Game.Log, ShowResult);
        }
    }

    // The result is shown even if the card has been removed in the meantime.
    private void ShowResult((bool IsDone, Granted? Granted) claim)
    {
        Ui.Loader.Off();
        isClaiming = false;
        // Also reached when the server's answer is unknown. The handler keeps the debt then, so
        // another press can still pay.
        if (!claim.IsDone) Ui.Toast("Something Went Wrong ! Please Try Again Later !");
        else if (claim.Granted is null) Ui.Toast("Inbox/ClaimedBefore");
        else Ui.Rewards.FlyToCounters(claim.Granted, Life.HasEnded ? null : rewardImage);
        // A gift that was paid before gets the stamp too, while a failed claim keeps its button.
        if (!claim.IsDone || Life.HasEnded) return;

        var rewardClaimedImage = ShowRewardClaimedImage();
        rewardClaimedImage.Scale = 2.2f;
        rewardClaimedImage.Opacity = 0;
        rewardClaimedImage.Shrink(1, 0.3, AutoEase.BackOut).FadeIn(0.1);
    }

    private Sprite ShowRewardClaimedImage()
    {
        var rewardClaimedImage = Ui.Picture("quests/StampDone", 136);
        Ground = Ui.Art["ui/CardDone"];
        rewardImage.Opacity = 0.7f;
        // The stamp takes the place of the claim button, so a collected gift can't be pressed
        // again.
        rewardPart.Refill(rewardClaimedImage);
        return rewardClaimedImage;
    }
}
