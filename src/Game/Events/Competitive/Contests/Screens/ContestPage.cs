using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Competitive;

/// <summary>
/// The page of a contest's group, which is updated while it is open. Closing it claims the prize and deletes a finished table.
/// </summary>
public abstract class ContestPage : FullPage
{
    public Standings Table { get; private set; }

    protected Vexo_CommonEventStartCheck StartChecker { get; }

    protected Contest Rules => StartChecker.Rules;

    /// <summary>The current table of the group on this page. Null if the group has been deleted.</summary>
    private Standings? Latest => Rules.Table is { } table && table.StartDate == Table.StartDate ? table : null;

    protected ContestPage(Vexo_CommonEventStartCheck contest, Standings table)
        : base(contest.Ui, contest.Shown.Title, contest.Look.Theme, contest.Look.Header)
    {
        StartChecker = contest;
        Table = table;
        AddHelp(LoadHuntHintOn_i_ButtonPress);
        Closed += ClosePlayAreaPopup;
    }

    /// <summary>Shows <see cref="Table"/>. Called when the page opens and whenever the table has changed.</summary>
    protected abstract void SetData();

    protected virtual void LoadHuntHintOn_i_ButtonPress() => StartChecker.Shown.OpenHelp();

    protected CountdownChip NewClock() => new(Ui, () => Table.IsTodaysData ? Rules.EndsAt : EndTime.NotRunning)
    {
        Form = StartChecker.Shown.Face.TimerForm,
    };

    /// <summary>After the claim, the page closes unless the contest is still running.</summary>
    protected void ClaimButtonClick() => OnClaimClick(() =>
    {
        if (!Table.IsTodaysData) Close();
    });

    protected override void Opened()
    {
        SetData();
        if (Table.IsTodaysData) Rules.SaveDataKey();
        Ui.Follow(this, () =>
        {
            // A group in which the player has no points is deleted as soon as its period ends.
            var latest = Latest ?? Finished(Table);
            if (!IsOpen || latest.LooksLike(Table)) return;
            Table = latest;
            SetData();
            if (Table.IsTodaysData) Rules.SaveDataKey();
        });
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        Page.SettleHead(0.6);
    }

    private static Standings Finished(Standings table) =>
        table.IsTodaysData ? table with { IsTodaysData = false, IsEventFinished = true, Prize = [] } : table;

    private void ClosePlayAreaPopup()
    {
        OnClaimClick(afterRewardClaimAction: null);
        Rules.CheckForClearData(Table);
    }

    private void OnClaimClick(Action? afterRewardClaimAction)
    {
        if (Latest is not null) StartChecker.OnClaimClick(afterRewardClaimAction);
        else afterRewardClaimAction?.Invoke();
    }
}
