/*
 * Builds the controls once, then sets their words and visibility from the event's rules in the
 * callback given to Ui.Follow. Play and sign-in clicks pass through ContinueClick, which decides
 * whether the panel closes and whether the step from TeamEventStartCheck runs. The random-team
 * button has its own handler, because its step reports whether the panel may close.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.Team;

/// <summary>Explains a team event, and offers the next step: sign in, find a team, or play.</summary>
public sealed class TeamEventInfoPopup : EventInvitation
{
    public TeamEventInfoPopup(TeamEventStartCheck start)
        : base(start.Community.Ui, start.Shown, Theme.Pink, start.Look.Header, start.Look.Steps, start.Community.Ui.Texts[start.Look.About])
    {
        Name = "TeamEventInfo";
        var rules = start.Rules;
        var note = Ui.Caption("", TypeSize.Small);
        var playBtn = Ui.MainButton("", () => ContinueClick(start.OnButtonClick_Play));
        var signInBtn = Ui.MainButton(Texts["Team/SignIn"], () => ContinueClick(start.SignInClick));
        var randomButton = Ui.Button(Texts["TeamEvent/Random"], RandomButtonClick, width: 620);
        var testerDates = Ui.Game.Options.IsTester ? new EventDateParser(Ui, rules.Timer) : null;
        Content.Put(note, playBtn, signInBtn, randomButton, testerDates);

        Ui.Follow(this, () =>
        {
            var obstacle = rules.Obstacle;
            var hasLevels = start.Community.App.Levels.IsAnyLeft;
            // The members text is also the fallback when nothing is missing, so the visibility set
            // below has to hide it then.
            note.Words = !rules.IsOffered ? Texts["TeamEvent/Finished"]
                : !hasLevels ? Texts["LastLevel/Text"]
                : Texts["TeamEvent/NeedsMembers", ("count", rules.TeamMemeberRequired)];
            var lacksMembers = obstacle is TeamObstacle.NoTeam or TeamObstacle.TooFewMembers;
            // With three members required, NoTeam shows the note but Offline hides it; with one
            // required, both hide it.
            note.IsVisible = !rules.IsOffered || !hasLevels || (rules.TeamMemeberRequired > 1 && lacksMembers);

            playBtn.Words = Texts[rules.IsOffered ? "Button/Play" : start.Look.FinishedWord];
            signInBtn.IsVisible = rules.Social.PlayerId is null;
            playBtn.IsVisible = rules.Social.PlayerId is not null;
            randomButton.IsVisible = obstacle == TeamObstacle.NoTeam;
        });

        // If the event isn't offered, a click only closes the panel. If offline, next still runs,
        // so that play can report the missing connection.
        void ContinueClick(Action next)
        {
            // Without a connection the panel stays open for another try.
            if (!rules.IsOffered || rules.Obstacle != TeamObstacle.Offline) Close();
            if (rules.IsOffered) next();
        }

        void RandomButtonClick()
        {
            if (rules.IsOffered)
            {
                // The default handler returns true, so the panel closes unless a replacement
                // returns false.
                var hasTeam = start.OnButtonClick_Random();
                if (!hasTeam) return;
            }

            Close();
        }
    }
}
