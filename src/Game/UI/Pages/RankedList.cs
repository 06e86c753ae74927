using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A ranking in a well. The player's own row sticks to the edge behind which it would be; a press on it leads there.</summary>
public sealed class RankedList<T> : Column
{
    /// <summary>What a press on a row does; null: nothing.</summary>
    public Action<T>? Chosen { get; init; }

    /// <summary>The place of the first row: 4 where three stand on a podium.</summary>
    public int FirstRank { get; init; } = 1;

    /// <summary>Stands in the well while there are no rows: a <see cref="StateView"/>.</summary>
    public Node? Empty { get => List.Empty; set => List.Empty = value; }

    /// <summary>Its items are the numbers of the rows.</summary>
    public Vexo_VerticleRecyclableScrollView<Column, int> List { get; }

    /// <summary>The own row at the edge; not seen while the true one is.</summary>
    public RankRow Pinned { get; }

    private readonly Ui ui;
    private readonly Action<RankRow, T> fill;
    private readonly float rowHeight;
    private IReadOnlyList<T> items = [];
    private (int Before, Words Words)? cut;
    private bool hasOwn;
    private int own = -1;

    /// <param name="fill">Lets a row show an item, by <see cref="RankRow.Show"/>.</param>
    public RankedList(Ui ui, Theme theme, Action<RankRow, T> fill, float rowHeight = RankRow.RowHeight) : base(Gap.Small)
    {
        this.ui = ui;
        this.fill = fill;
        this.rowHeight = rowHeight;
        Ground = ui.Art[theme.Well];
        Padding = new(Gap.Small, Gap.Small, Gap.Small, Gap.Tiny);
        FillsWidth = true;
        FillsHeight = true;
        List = Add(new Vexo_VerticleRecyclableScrollView<Column, int>(Gap.Tiny, () => new(Gap.Tiny), Dress)
        { Padding = new(Gap.Tiny / 2, Gap.Tiny) });
        Pinned = List.Add(new RankRow(ui, rowHeight) { IsVisible = false });
        List.Laid += Pin;
        Pinned.Pressed += () => List.ScrollTo(own < 0 ? List.End : List.TopOf(own) - (List.Height - rowHeight) / 2);
    }

    /// <summary>Shows a ranking, the best first. The list stays where it is scrolled to.</summary>
    /// <param name="cut">A red line before the row with this number, from 0, and what it says.</param>
    public void Show(IReadOnlyList<T> ranking, Func<T, bool>? isOwn = null, (int Before, Words Words)? cut = null)
    {
        // A layout that is due must not find the old rows' numbers with the new ranking.
        _ = (Size, List.End);
        items = [.. ranking];
        this.cut = cut;
        own = isOwn is null ? -1 : items.Index().Where(row => isOwn(row.Item)).Select(row => row.Index).DefaultIfEmpty(-1).First();
        hasOwn = own >= 0;
        List.Padding = List.Padding with { Bottom = Gap.Tiny };
        List.Items = [.. Enumerable.Range(0, items.Count)];
        if (hasOwn) Dress(Pinned, items[own], FirstRank + own, isOwn: true);
    }

    /// <summary>After <see cref="Show"/>, for a player who is not among the rows: their row stands at the lower edge.</summary>
    /// <param name="rank">0 where it is not known.</param>
    public void ShowOwnBelow(T item, int rank)
    {
        hasOwn = true;
        own = -1;
        Dress(Pinned, item, rank, isOwn: true);
        List.Padding = List.Padding with { Bottom = rowHeight + Gap.Medium };
        List.Items = List.Items;
    }

    private void Dress(Column holder, int number)
    {
        if (holder.Children.Count == 0)
        {
            var words = ui.Heading("", TypeSize.Tiny + 2, Theme.Red);
            words.Wraps = false;
            holder.Add(new Row(0, words) { Ground = ui.Art["ui/CutLine"], Height = 64, Padding = new(90, 0), FillsWidth = true });
            var made = holder.Add(new RankRow(ui, rowHeight) { IsEnabled = Chosen is not null });
            made.Pressed += () => Chosen?.Invoke(items[List.Shown.First(shown => shown.Row == holder).Index]);
        }
        var line = holder.Children[0];
        line.IsVisible = cut?.Before == number;
        if (line.IsVisible) ((Label)line.Children[0]).Words = cut!.Value.Words;
        Dress((RankRow)holder.Children[1], items[number], FirstRank + number, number == own);
    }

    private void Dress(RankRow row, T item, int rank, bool isOwn)
    {
        row.Rank = rank;
        row.IsOwn = isOwn;
        row.IsPremium = false;
        fill(row, item);
    }

    private void Pin()
    {
        var lowest = List.Height - rowHeight - Gap.Tiny;
        var y = own < 0 ? float.MaxValue : List.TopOf(own + 1) - Gap.Tiny - rowHeight - List.Offset;
        Pinned.IsVisible = hasOwn && (y < 0 || y > lowest + 1);
        Pinned.Width = List.Width - List.Padding.Sum.X;
        Pinned.Pivot = default;
        Pinned.Place = new(List.Padding.Left, y < 0 ? 0 : lowest);
    }
}
