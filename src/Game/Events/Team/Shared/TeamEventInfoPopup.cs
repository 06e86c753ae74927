using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.Team;

/// <summary>Says what a team event is about, and offers the next step: sign in, find a team, or play.</summary>
public sealed class TeamEventInfoPopup : EventInvitation
{
    public TeamEventInfoPopup(TeamEventStartCheck start)
        : base(start.Community.Ui, start.Shown, Theme.Pink, start.Look.Header, start.Look.Steps, start.Community.Ui.Texts[start.Look.About])
    {
        Name = "TeamEventInfo";
        var rules = start.Rules;
        var note = Ui.Caption("", TypeSize.Small);
        var play = Ui.MainButton("", () => CloseFor(start.OnButtonClick_Play));
        var signIn = Ui.MainButton(Texts["Team/SignIn"], () => CloseFor(start.SignInClick));
        var random = Ui.Button(Texts["TeamEvent/Random"], () => CloseFor(start.FindTeam), width: 620);
        Content.Put(note, play, signIn, random, Ui.Game.Options.IsTester ? new EventDateParser(Ui, rules.Timer) : null);
        Ui.Follow(this, () =>
        {
            var obstacle = rules.Obstacle;
            note.Words = rules.IsOffered ? Texts["TeamEvent/NeedsMembers", ("count", rules.MembersNeeded)] : Texts["TeamEvent/Finished"];
            note.IsVisible = !rules.IsOffered || (rules.MembersNeeded > 1 && obstacle is TeamObstacle.NoTeam or TeamObstacle.TooFewMembers);
            play.Words = Texts[rules.IsOffered ? "Button/Play" : start.Look.FinishedWord];
            (signIn.IsVisible, play.IsVisible) = (rules.Social.PlayerId is null, rules.Social.PlayerId is not null);
            random.IsVisible = obstacle == TeamObstacle.NoTeam;
        });

        void CloseFor(Action next)
        {
            Close();
            if (rules.IsOffered) next();
        }
    }
}
