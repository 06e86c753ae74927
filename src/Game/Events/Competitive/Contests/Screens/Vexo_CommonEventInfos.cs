using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The invitation to a contest. It stays open behind the start reward until the contest's page opens.</summary>
public sealed class Vexo_CommonEventInfos : EventInvitation
{
    public TextButton StartButton { get; }

    private readonly Vexo_CommonEventStartCheck contest;
    private bool isStarting;

    public Vexo_CommonEventInfos(Vexo_CommonEventStartCheck contest) : base(
        contest.Ui, contest.Shown, contest.Look.Theme, contest.Look.Header,
        contest.Look.Steps.Select((picture, step) => (picture, contest.Look.Key($"Step{step + 1}"))), contest.Look.StartQuote)
    {
        this.contest = contest;
        var note = contest.Look.StartsOnClose ? Content.Add(Ui.Caption(Texts["Contest/JoinsOnClose"], TypeSize.Small)) : null;
        StartButton = Content.Add(contest.StartButton(StartButtonClick, 520, isMain: true));
        if (contest.Look.StartsOnClose)
        {
            Cross!.Pressed -= CloseButtonClick;
            // A player who closes an invitation that opened by itself joins too, but the page doesn't open.
            var hasComeByItself = contest.Community.App.Home.Steps is { IsPlaying: true };
            Cross.Pressed += () => Start(opensPage: !hasComeByItself);
        }

        Ui.Follow(this, () =>
        {
            if (contest.Rules.IsOffered) return;
            StartButton.Words = Texts["Time/Finished"];
            note?.IsVisible = false;
        });
    }

    private void StartButtonClick() => Start(opensPage: true);

    private void Start(bool opensPage)
    {
        if (isStarting) return;
        isStarting = true;
        contest.StartThisEvent(this, pause: 0.2, then: Close, opensPage);
    }
}
