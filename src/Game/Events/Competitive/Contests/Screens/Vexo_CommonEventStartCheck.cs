using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A contest's appearance: its button with the player's place, its invitation, its page and its strip.</summary>
public sealed class Vexo_CommonEventStartCheck
{
    public Contest Rules { get; }

    public ContestLook Look { get; }

    public Community Community { get; }

    /// <summary>The contest on the home screen: its button, and what a press on it opens.</summary>
    public Vexo_MyEventsInitializer Shown { get; }

    public Ui Ui => Community.Ui;

    /// <summary>Whether there is a prize to claim for one of the first three places.</summary>
    public bool IsWon => Rules.Table is { Prize.Count: > 0, Player.Rank: >= 1 and <= 3 };

    private readonly Func<Vexo_CommonEventStartCheck, Standings, ContestPage> makePage;

    /// <param name="testPoints">The points that testers can add and remove with a press.</param>
    public Vexo_CommonEventStartCheck(
        Contest rules, ContestLook look, Community community, Func<Vexo_CommonEventStartCheck, Standings, ContestPage> makePage,
        (int Add, int Remove) testPoints)
    {
        Rules = rules;
        Look = look;
        Community = community;
        this.makePage = makePage;
        Shown = rules.Events.Show(rules, new(look.Name, MakeScreen)
        {
            FirstTime = MakeScreen,
            LockedText = "Event Unlock At Level",
            // If the player has won, ShowWin opens instead.
            OpensByItself = () => rules.HasClaimAvailable && !IsWon,
            Help = [.. look.Steps.Select((picture, step) => (picture, look.Key($"Help{step + 1}")))],
            Token = look.Token,
            FlightSounds = look.FlightSounds,
            FliesAsBadge = look.FliesAsBadge,
            Button = state => UpdateRank(state),
        });
        community.App.Sockets.HomeSteps.Add(new HomeStep($"{look.Name} won", () => Shown.CanEnter && IsWon, ShowWin), HomeStepOrder.Won);
        new Vexo_CommonEventTestModule(rules, testPoints.Add, testPoints.Remove, PushUser).PlugInto(community.App, look.Name);
    }

    /// <summary>
    /// Shows the player, on coming home, that they have won a place among the first three. Some contests only open their page for this.
    /// </summary>
    public void ShowWin(Action done)
    {
        if (Look.ShowsWinOnPage || Rules.Table is not { } table)
        {
            Shown.UnlockedBtnClick(done);
            return;
        }

        var show = Ui.Open(new ContestWon(Ui, Look.Id, Look.Theme, Shown.Title, table.Player.Rank, table.Prize));
        show.Closed += () => OnClaimClick(() =>
        {
            Rules.CheckForClearData(table);
            done();
        });
    }

    /// <summary>Pays and shows the prize of <see cref="Contest.Table"/>.</summary>
    public void OnClaimClick(Action? afterRewardClaimAction = null) =>
        Ui.Rewards.PlayRewardChestAnimation(Rules.CollectEventRewards(), afterRewardClaimAction, isVisibleWatchAd: true);

    /// <summary>Adds a strip below the level's panel while the contest is running.</summary>
    public Vexo_CommonEventStartCheck WithStrip(int order)
    {
        Community.App.Sockets.LevelStrips.Add(
            _ => Rules is { IsOffered: true, IsWaitingForLevels: false } ? new Vexo_CommonEventSidePanel(this) : null, order);
        return this;
    }

    /// <summary>
    /// Creates the group of rivals, shows the start reward, and opens the page. Input is blocked until the reward is shown.
    /// </summary>
    /// <param name="pause">The seconds before the reward is shown.</param>
    public void StartThisEvent(Node owner, double pause, Action? then = null, bool opensPage = true)
    {
        var granted = Rules.ActivateEvent();
        var block = Ui.Block($"{Look.Name} starts", owner.Life);
        PushUser();
        Ui.Stage.Clocks.Real.After(pause, () =>
        {
            block.Release();
            Ui.Rewards.PlayRewardChestAnimation(granted, () =>
            {
                if (opensPage && !owner.Life.HasEnded && Rules.Table is { } table) OpenPlayAreaPopup(table);
                then?.Invoke();
            });
        }, owner.Life);
    }

    /// <summary>Updates the player's record, from which the table takes their name and picture.</summary>
    public void PushUser() => Community.Social.Run(Community.Social.UserManager.UpdatedUserIfRequire());

    /// <summary>A button that starts the contest, with the picture of the start reward.</summary>
    /// <param name="isMain">False if another button beside it is more important.</param>
    public TextButton StartButton(Action press, float width, bool isMain = false)
    {
        Words word = Ui.Texts[Look.StartWord];
        if (Rules.StartReward is [var first, ..]) word = Words.Join(word, " ", Words.Icon(Ui.Art.GetRewardSprite(first.SelectRewardType)));
        var button = new TextButton(Ui.Stage, isMain ? Tint.Green : Tint.Cream, word, width, isMain ? 150 : 104)
        {
            Name = "Start",
            RestSeconds = 1,
            IsMain = isMain,
        };
        button.Pressed += press;
        return button;
    }

    private Popup MakeScreen() => Rules.Table is { } table ? makePage(this, table) : new Vexo_CommonEventInfos(this);

    /// <summary>Adds the player's place to the button, and a dot while there is a prize to claim.</summary>
    private SideButtonState UpdateRank(SideButtonState state) =>
        state with { CanCollect = Rules.PendingRewards.Count > 0, Mark = Rules.RankText(Rules.Table?.Player.Rank ?? 0) };

    private void OpenPlayAreaPopup(Standings table) => Ui.Open(makePage(this, table));
}
