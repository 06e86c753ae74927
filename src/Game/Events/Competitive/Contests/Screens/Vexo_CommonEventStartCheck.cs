using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A contest as the player meets it: its button with his place, its invitation, its page and its strip.</summary>
public sealed class Vexo_CommonEventStartCheck
{
    public Contest Rules { get; }

    public ContestLook Look { get; }

    public Community Community { get; }

    public Vexo_MyEventsInitializer Shown { get; }

    public Ui Ui => Community.Ui;

    /// <summary>A place on the podium has yet to be paid.</summary>
    public bool IsWon => Rules.Table is { Prize.Count: > 0, Player.Rank: >= 1 and <= 3 };

    private readonly Func<Vexo_CommonEventStartCheck, Standings, ContestPage> page;

    /// <param name="testPoints">What a tester's press adds and takes away.</param>
    public Vexo_CommonEventStartCheck(
        Contest rules, ContestLook look, Community community, Func<Vexo_CommonEventStartCheck, Standings, ContestPage> page,
        (int Add, int Remove) testPoints)
    {
        Rules = rules;
        Look = look;
        Community = community;
        this.page = page;
        Shown = rules.Events.Show(rules, new(look.Name, Screen)
        {
            FirstTime = Screen,
            LockedText = "Event Unlock At Level",
            OpensByItself = () => rules.HasClaimAvailable && !IsWon,
            Help = [.. look.Steps.Select((picture, step) => (picture, look.Key($"Help{step + 1}")))],
            Token = look.Token,
            FlightSounds = look.FlightSounds,
            FliesAsBadge = look.FliesAsBadge,
            Button = state => UpdateRank(state),
        });
        community.App.Sockets.HomeSteps.Add(new HomeStep($"{look.Name} won", () => Shown.IsLetIn && IsWon, TellWin), HomeStepOrder.Won);
        new Vexo_CommonEventTestModule(rules, testPoints.Add, testPoints.Remove, PushUser).PlugInto(community.App, look.Name);
    }

    /// <summary>The player comes home with a place on the podium. Whoever has won a race sees that on its page.</summary>
    public void TellWin(Action done)
    {
        if (Look.IsSeenFirst || Rules.Table is not { } table) Shown.UnlockedBtnClick(done);
        else Ui.Open(new ContestWon(Ui, Look.Id, Look.Theme, Shown.Title, table.Player.Rank, table.Prize)).Closed += () =>
            OnClaimClick(() =>
            {
                Rules.CheckForClearData(table);
                done();
            });
    }

    /// <summary>Pays what <see cref="Contest.Table"/> owes, and shows it.</summary>
    public void OnClaimClick(Action? afterRewardClaimAction = null) =>
        Ui.Rewards.PlayRewardChestAnimation(Rules.CollectEventRewards(), afterRewardClaimAction, isVisibleWatchAd: true);

    /// <summary>Lets it stand under the level's panel while it runs.</summary>
    public Vexo_CommonEventStartCheck WithStrip(int order)
    {
        Community.App.Sockets.LevelStrips.Add(
            _ => Rules is { IsOffered: true, IsWaitingForLevels: false } ? new Vexo_CommonEventSidePanel(this) : null, order);
        return this;
    }

    /// <summary>Makes the group, shows what that has paid, and opens the page. Nothing can be pressed meanwhile.</summary>
    public void StartThisEvent(Node from, double pause, Action? then = null, bool opensPage = true)
    {
        var granted = Rules.ActivateEvent();
        var block = Ui.Block($"{Look.Name} starts", from.Life);
        PushUser();
        Ui.Stage.Clocks.Real.After(pause, () =>
        {
            block.Release();
            Ui.Rewards.PlayRewardChestAnimation(granted, () =>
            {
                if (opensPage && !from.Life.HasEnded && Rules.Table is { } table) OpenPlayAreaPopup(table);
                then?.Invoke();
            });
        }, from.Life);
    }

    /// <summary>The player stands in the table as his record has him, so that is brought up to date.</summary>
    public void PushUser() => Community.Social.Run(Community.Social.UserManager.UpdatedUserIfRequire());

    /// <summary>It shows what starting brings.</summary>
    /// <param name="isMain">Off: another button beside it matters more.</param>
    public TextButton StartButton(Action press, float width, bool isMain = false)
    {
        Words word = Ui.Texts[Look.StartWord];
        if (Rules.StartReward is [var first, ..]) word = Words.Join(word, " ", Words.Icon(Ui.Art.GetRewardSprite(first.SelectRewardType)));
        var button = new TextButton(Ui.Stage, isMain ? Tint.Green : Tint.Cream, word, width, isMain ? 150 : 104)
        { Name = "Start", Rest = 1, IsMain = isMain };
        button.Pressed += press;
        return button;
    }

    private Popup Screen() => Rules.Table is { } table ? page(this, table) : new Vexo_CommonEventInfos(this);

    /// <summary>The button bears the player's place, and calls him when a prize waits.</summary>
    private SideButtonState UpdateRank(SideButtonState state) =>
        state with { CanCollect = Rules.PendingRewards.Count > 0, Mark = Rules.RankText(Rules.Table?.Player.Rank ?? 0) };

    private void OpenPlayAreaPopup(Standings table) => Ui.Open(page(this, table));
}
