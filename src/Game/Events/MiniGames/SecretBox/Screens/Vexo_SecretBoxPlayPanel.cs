/*
 * Offers the way into a game, with a play button that is either free or shows the fee. Refresh
 * keeps the note, the button and its enabled state in line with the controller while the panel is
 * open. A press asks the controller to begin, and only if that succeeds does the game view open
 * and this panel close.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The entry: the day's free play, or the fee and the time until the next free play.</summary>
public sealed class Vexo_SecretBoxPlayPanel : Dialog
{
    /// <summary>
    /// Refresh replaces the button when the fee changes, so read this property anew instead of
    /// keeping the button.
    /// </summary>
    public Button PlayButton { get; private set; } = null!;

    public Vexo_SecretBoxPlayPanel(Ui ui, Vexo_SecretBoxController box, Vexo_MyEventsInitializer shownEvent)
        : base(ui, shownEvent.Title, Theme.Gold)
    {
        var lid = SetFigure("minigames/SecretStand", 520, hiddenHeight: 10).Add(ui.Picture("minigames/SecretLid4", 520));
        lid.Anchor = new(0.5f, 0.7f);
        lid.Pivot = new(0.5f, 0.7f);
        lid.Begin().Wait(1.2).Wobble(4).Wait(1).Loop();
        AddHelp(MoreInfoClicked);

        var holder = new Row(Gap.None);
        var bottomText = ui.Caption("", TypeSize.Small);
        // Null differs from any fee, so the first refresh builds a button even when the fee is 0.
        int? shownFee = null;
        Content.Put(
            ui.Text(Texts["SecretBox/Invite"]),
            ui.Inset(ui.Picture("minigames/SecretGrandPrize", 200),
                new Column(Gap.None, ui.Caption(Texts["MiniGames/GrandPrize"]), ui.Text(Coins(box.Data.GrandPrizeAmount), 72))),
            holder, bottomText);
        Below.Put(new RewardCounter(ui, RewardTypes.Coin));
        ui.Follow(this, Refresh);

        void MoreInfoClicked() => shownEvent.OpenHelp();

        Words Coins(int amount) => Words.Join(Words.Icon(ui.Art["rewards/Coin"]), " ", ui.Texts.ToFormat(amount));

        void Refresh()
        {
            if (IsClosing) return;
            bottomText.Words = Note();
            var fee = box.EntryAmount;
            // The button is rebuilt only for a new fee; other refreshes leave it in place.
            if (fee != shownFee)
            {
                shownFee = fee;
                PlayButton = fee == 0
                    ? ui.MainButton(Texts["SecretBox/PlayFree"], OnPlayButtonClicked)
                    : new PriceButton(ui, Texts["Button/Play"], fee, OnPlayButtonClicked, width: 560);
                holder.Refill(PlayButton);
            }

            // Set at each refresh, because the offer can end while the fee stays the same.
            PlayButton.IsEnabled = box.IsOffered;
        }

        Words Note()
        {
            if (box.isDailyFreeAvalible) return Texts["SecretBox/FreeToday"];
            // The countdown to the next free play makes sense only if the event still has time
            // left when tomorrow starts.
            var runsTomorrow = box.EndsAt.LeftAt(ui.Game.Days.Tomorrow) > TimeSpan.Zero;
            if (runsTomorrow)
            {
                var left = ui.Game.Days.UntilTomorrow.GetRemainingTimeString(TimerTextStringType.ShowHMS);
                return Texts["SecretBox/FreeIn", ("time", left)];
            }

            return box.IsOffered ? Texts["SecretBox/LastDay"] : Texts["Events/Finished", ("name", shownEvent.Title)];
        }

        void ShowEventView()
        {
            ui.Open(new Vexo_SecretBoxView(ui, box, shownEvent));
            Close();
        }

        void OnPlayButtonClicked()
        {
            var hasBegun = box.OnPlayButtonClicked();
            // If the offer has ended, no toast about too few coins appears.
            if (hasBegun) ShowEventView();
            else if (box.IsOffered) ui.Toast("SecretBox/TooFew");
        }
    }
}
