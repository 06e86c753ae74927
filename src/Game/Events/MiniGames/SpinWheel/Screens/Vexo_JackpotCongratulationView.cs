/*
 * Shows one jackpot winner with portrait, name and the age of the win, and passes likes on to
 * JackpotWinners. An accepted like empties the card's place there. The card then fades out, and
 * Init reads the same index again, which draws and stores the next winner.
 */
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>A winner of the jackpot, with a button to congratulate them.</summary>
public sealed class Vexo_JackpotCongratulationView : Panel
{
    private static readonly Burst Hearts = RewardBursts.SplashParticale with
    {
        Pictures = ["rewards/Life"],
        Life = new(0.6f, 1),
        Direction = new(55, 125),
        Speed = new(400, 900),
        Size = new(40, 70),
        Growth = new(1, 0.7f),
    };

    public Vexo_JackpotCongratulationView(Ui ui, JackpotWinners winners, int card, Particles sparks) : base(ui.Art["ui/CardCream"])
    {
        Size = new(340, 222);
        Clock = ui.Stage.Clocks.Real;
        var person = Add(new Node());
        var like = this.Put(ui.RoundButton("Like", "minigames/Like", size: 108), 266, 70);
        NodeMotion? winnerChange = null;
        like.Pressed += OnLikeButtonClick;
        // The button only fades and still takes presses during the wait, so that a press that
        // comes too soon can be answered with a message.
        ui.Follow(this, () => like.Opacity = winners.CanEnableCongratulateButton() ? 1 : 0.45f);
        Init();

        void Init()
        {
            // Goes through a copy, because removing a node changes the list of children.
            foreach (var old in person.Children.ToList()) old.Remove();
            var winner = winners[card];
            person.Put(winners.Faces.Of((winner.Avatar, winner.Frame), 104), 78, 70);
            var profileNameText = ui.Text(winner.Name, 36, Align.Left);
            var lastWinTimeText = ui.Caption("", 27, Align.Left);
            ui.Follow(lastWinTimeText, () => lastWinTimeText.Words = Ago(ui.Game.Calendar.Now - winner.WonAt));
            Write(profileNameText, 144);
            Write(lastWinTimeText, 180);
        }

        // Whole minutes are shown below one hour, so 12 minutes and 50 seconds gives 12. If the
        // clock was set back to before the win, the time is negative and 0 is shown.
        Words Ago(TimeSpan time) => time.TotalHours >= 1 ? MainMessage.GetPassedTime(ui.Texts, time)
            : ui.Texts["SpinWheel/Ago", Math.Max(0, time.Minutes)];

        void Write(Label label, float y)
        {
            person.Put(label, 170, y).Width = 286;
            label.Wraps = false;
        }

        void OnLikeButtonClick()
        {
            // A double click must not replace the message about a won spin.
            if (winnerChange is { IsRunning: true }) return;
            var hasWonSpin = winners.Like(card);
            var isTooSoon = hasWonSpin is null;
            // "WishesSent" is shown even if this press came too soon, because it also asks the player to come back later.
            ui.Toast(hasWonSpin == true ? "SpinWheel/WonSpin" : "SpinWheel/WishesSent");
            // A refused like has left the winner in place, so there is nothing to celebrate or
            // replace.
            if (isTooSoon) return;
            var at = like.ToSurface(like.Size / 2);
            sparks.Play(Hearts, at.X, at.Y);
            ui.Stage.Sound("UiHeartCollect");
            // Init runs while the card is invisible, between the two fades, so the names don't
            // visibly jump. Until this motion ends, further presses are ignored.
            winnerChange = person.Begin().Wait(0.6).FadeOut(0.2).Then(Init).FadeIn(0.2);
        }
    }
}
