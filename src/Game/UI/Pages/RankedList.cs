using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>
/// A ranking in a well. While the player's own row is out of view, a copy is pinned to the nearer edge. Pressing it scrolls to the row.
/// </summary>
public sealed class RankedList<T> : Column
{
    /// <summary>Called with the item of a pressed row. Without it, the rows can't be pressed.</summary>
    public Action<T>? Chosen { get; init; }

    /// <summary>The place of the first row: 4 if the first three are on a podium.</summary>
    public int FirstRank { get; init; } = 1;

    /// <summary>The node that is shown while there are no rows, usually a <see cref="StateView"/>.</summary>
    public Node? Empty { get => List.Empty; set => List.Empty = value; }

    /// <summary>The scrolling list. Its items are the numbers of the rows.</summary>
    public Vexo_VerticleRecyclableScrollView<Column, int> List { get; }

    /// <summary>The copy of the player's own row, hidden while the row itself is in view.</summary>
    public RankRow Pinned { get; }

    private readonly Ui ui;
    private readonly Action<RankRow, T> fill;
    private readonly float rowHeight;
    private IReadOnlyList<T> items = [];
    private (int Before, Words Words)? cut;
    private bool hasOwn;
    private int own = -1;

    /// <param name="fill">Shows an item in a row, by calling <see cref="RankRow.Show"/>.</param>
    public RankedList(Ui ui, Theme theme, Action<RankRow, T> fill, float rowHeight = RankRow.RowHeight) : base(Gap.Small)
    {
        this.ui = ui;
        this.fill = fill;
        this.rowHeight = rowHeight;
        Ground = ui.Art[theme.Well];
        Padding = new(Gap.Small, Gap.Small, Gap.Small, Gap.Tiny);
        FillsWidth = true;
        FillsHeight = true;
        List = Add(new Vexo_VerticleRecyclableScrollView<Column, int>(Gap.Tiny, () => new(Gap.Tiny), FillRow)
        { Padding = new(Gap.Tiny / 2, Gap.Tiny) });
        Pinned = List.Add(new RankRow(ui, rowHeight) { IsVisible = false });
        List.LaidOut += Pin;
        Pinned.Pressed += () => List.ScrollTo(own < 0 ? List.End : List.TopOf(own) - (List.Height - rowHeight) / 2);
    }

    /// <summary>Shows a ranking, the best first. The list keeps its scroll position.</summary>
    /// <param name="cut">A red line with a text, before the row with this number, counted from 0.</param>
    public void Show(IReadOnlyList<T> ranking, Func<T, bool>? isOwn = null, (int Before, Words Words)? cut = null)
    {
        // Finishes a layout that is due, because it would look up the old rows' numbers in the new ranking.
        _ = (Size, List.End);
        items = [.. ranking];
        this.cut = cut;
        own = isOwn is null ? -1 : items.Index().Where(row => isOwn(row.Item)).Select(row => row.Index).DefaultIfEmpty(-1).First();
        hasOwn = own >= 0;
        List.Padding = List.Padding with { Bottom = Gap.Tiny };
        List.Items = [.. Enumerable.Range(0, items.Count)];
        if (hasOwn) FillRow(Pinned, items[own], FirstRank + own, isOwn: true);
    }

    /// <summary>Pins the row of a player who is not in the ranking to the lower edge. Call it after <see cref="Show"/>.</summary>
    /// <param name="rank">The player's place, or 0 if it is not known.</param>
    public void ShowOwnBelow(T item, int rank)
    {
        hasOwn = true;
        own = -1;
        FillRow(Pinned, item, rank, isOwn: true);
        List.Padding = List.Padding with { Bottom = rowHeight + Gap.Medium };
        List.Items = List.Items;
    }

    private void FillRow(Column holder, int number)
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
        FillRow((RankRow)holder.Children[1], items[number], FirstRank + number, number == own);
    }

    private void FillRow(RankRow row, T item, int rank, bool isOwn)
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
        Pinned.Pivot = TopLeft;
        Pinned.Place = new(List.Padding.Left, y < 0 ? 0 : lowest);
    }
}
