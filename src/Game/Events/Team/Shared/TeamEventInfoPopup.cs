using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Team;

/// <summary>Says what a team event is about, and offers the next step: sign in, find a team, or play.</summary>
public sealed class TeamEventInfoPopup : Dialog
{
    private const float PictureWidth = 908;
    private const float PictureHeight = 490;

    private readonly TeamEventStartCheck start;
    private readonly List<Node> steps = [];

    public TeamEventInfoPopup(TeamEventStartCheck start) : base(start.Community.Ui, start.Shown.Title, width: 960)
    {
        (this.start, Name) = (start, "TeamEventInfo");
        var (rules, look) = (start.Rules, start.Look);
        AddHelp(() => start.Shown.OpenHelp());
        var window = Content.Add(new Node { Size = new(PictureWidth, PictureHeight), Floats = true, Clips = true, Corner = 40 });
        (window.Anchor, window.Pivot, window.Y) = (new(0.5f, 0), new(0.5f, 0), 24);
        window.Add(Ui.Picture(look.Header, PictureWidth + 60)).Anchor = new(0.5f);
        Content.Padding = Content.Padding with { Top = PictureHeight - 20 };
        var about = Ui.Text("", TypeSize.Small + 4);
        var needs = Ui.Caption(Texts["TeamEvent/NeedsMembers", ("count", rules.MembersNeeded)], TypeSize.Small);
        var play = Ui.MainButton("", () => CloseFor(start.OnButtonClick_Play));
        var signIn = Ui.MainButton(Texts["Team/SignIn"], () => CloseFor(start.SignInClick));
        var random = Ui.Button(Texts["TeamEvent/Random"], () => CloseFor(start.FindTeam), width: 620);
        Content.Put(new CountdownChip(Ui, () => rules.EndsAt), Steps(look), about, needs, play, signIn, random);
        if (Ui.Game.Options.IsTester) Content.Put(new EventDateParser(Ui, rules.Timer));
        Ui.Follow(this, () =>
        {
            var obstacle = rules.Obstacle;
            about.Words = Texts[rules.IsOffered ? look.About : "TeamEvent/Finished"];
            play.Words = Texts[rules.IsOffered ? "Button/Play" : "Button/Continue"];
            (signIn.IsVisible, play.IsVisible) = (rules.Social.PlayerId is null, rules.Social.PlayerId is not null);
            random.IsVisible = obstacle == TeamObstacle.NoTeam;
            needs.IsVisible = rules.MembersNeeded > 1 && obstacle is TeamObstacle.NoTeam or TeamObstacle.TooFewMembers;
        });
    }

    protected override void ComeIn()
    {
        base.ComeIn();
        foreach (var (i, step) in steps.Index())
        {
            step.Scale = 0;
            step.Begin().Wait(0.25 + 0.12 * i).Then().Grow(1, 0.3, AutoEase.BackOut);
        }
    }

    private Row Steps(TeamEventLook look)
    {
        var strip = Ui.Inset();
        (strip.Spacing, strip.Padding) = (0, new(Gap.Tiny, Gap.Medium));
        foreach (var (picture, text) in look.Steps)
        {
            if (steps.Count > 0) strip.Add(Ui.Picture("ui/Arrow", 68));
            var words = Ui.OneLine(Texts[text], TypeSize.Tiny + 2);
            steps.Add(strip.Add(new Column(Gap.Small, Ui.Picture(picture, 150), words) { Width = 226 }));
        }

        return strip;
    }

    private void CloseFor(Action next)
    {
        Close();
        if (start.Rules.IsOffered) next();
    }
}
