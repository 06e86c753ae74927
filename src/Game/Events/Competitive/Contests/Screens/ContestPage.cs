using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Competitive;

/// <summary>
/// The page of one group of a contest. It follows the table while it is open. Whoever leaves it takes his prize along, and a finished
/// table is then forgotten.
/// </summary>
public abstract class ContestPage : FullPage
{
    public Standings Table { get; private set; }

    protected Vexo_CommonEventStartCheck StartChecker { get; }

    protected Contest Rules => StartChecker.Rules;

    private Standings? Latest => Rules.Table is { } table && table.StartDate == Table.StartDate ? table : null;

    protected ContestPage(Vexo_CommonEventStartCheck contest, Standings table)
        : base(contest.Ui, contest.Shown.Title, contest.Look.Theme, contest.Look.Header)
    {
        StartChecker = contest;
        Table = table;
        AddHelp(LoadHuntHintOn_i_ButtonPress);
        Closed += ClosePlayAreaPopup;
    }

    /// <summary>Shows <see cref="Table"/>: as it opens, and whenever that has changed.</summary>
    protected abstract void SetData();

    protected virtual void LoadHuntHintOn_i_ButtonPress() => StartChecker.Shown.OpenHelp();

    protected CountdownChip NewClock() => new(Ui, () => Table.IsTodaysData ? Rules.EndsAt : EndTime.NotRunning)
    {
        Form = StartChecker.Shown.Face.TimerForm,
    };

    /// <summary>A race that still runs stays open after its claim; every other page has then done its work.</summary>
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
            // A group in which the player has won no point is forgotten as soon as its period is over.
            var latest = Latest ?? (Table.IsTodaysData ? Table with { IsTodaysData = false, IsEventFinished = true, Prize = [] } : Table);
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

    private void ClosePlayAreaPopup()
    {
        OnClaimClick(null);
        Rules.CheckForClearData(Table);
    }

    private void OnClaimClick(Action? afterRewardClaimAction)
    {
        if (Latest is not null) StartChecker.OnClaimClick(afterRewardClaimAction);
        else afterRewardClaimAction?.Invoke();
    }
}
