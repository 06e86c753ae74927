using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Social.Teams;

/// <summary>A leaderboard of cached players or teams. It updates itself. The best three are on the podium, if it has one.</summary>
public abstract class RecyclableScroller<T> : Column, ITabContent where T : class
{
    /// <summary>All entries, the best first.</summary>
    public IReadOnlyList<T> _contactList { get; private set; } = [];

    protected Community Community { get; }

    protected Ui Ui => Community.Ui;

    private readonly RankedList<T> _recyclableScrollRect;
    private readonly Podium? podium;

    /// <summary>The view for an empty list is made again only when this changes.</summary>
    private (bool HasNobody, string? Player)? emptyViewState;

    protected RecyclableScroller(Community community, Podium? podium) : base(Gap.None)
    {
        Community = community;
        this.podium = podium;
        FillsWidth = true;
        FillsHeight = true;
        _recyclableScrollRect = Add(new RankedList<T>(Ui, Theme.Purple, SetCell)
        {
            Chosen = OnClick,
            FirstRank = podium is null ? 1 : Podium.Places + 1,
            Ground = null,
            Padding = 0,
        });
    }

    /// <summary>Fills the list, and keeps it up to date.</summary>
    public void ShowContent()
    {
        Community.Follow(this, SortList);
        _recyclableScrollRect.List.RiseIn();
    }

    /// <summary>Returns all entries, the best first. Equal ones keep the order of the cache.</summary>
    protected abstract List<T> Collect();

    protected abstract bool IsOwn(T item);

    protected abstract void SetCell(RankRow row, T item);

    protected abstract Podium.Winner AsWinner(T item);

    protected abstract void OnClick(T item);

    /// <summary>The view shown while there are no rows.</summary>
    protected virtual StateView NoRecordFound() => StateView.Empty(
        Ui, Ui.Texts[_contactList.Count == 0 ? "Ranking/Nobody" : "Ranking/NobodyElse"],
        Ui.Texts[Community.App.Levels.IsAnyLeft ? "Ranking/NobodyText" : "LastLevel/Text"]);

    protected void SortList()
    {
        _contactList = Collect();
        podium?.Show([.. _contactList.Take(Podium.Places).Select(AsWinner)]);

        var state = (_contactList.Count == 0, Community.Social.PlayerId);
        if (emptyViewState != state) _recyclableScrollRect.Empty = new Fitted(NoRecordFound(), 900, 530);
        emptyViewState = state;

        _recyclableScrollRect.Show([.. _contactList.Skip(_recyclableScrollRect.FirstRank - 1)], IsOwn);
    }
}
