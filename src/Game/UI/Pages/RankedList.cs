using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>
/// A ranking on a sunken background. While the player's own row is out of view, a copy is pinned to the nearer edge. Pressing the copy
/// scrolls to the row.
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
    private List<T> items = [];
    private (int Before, Words Words)? redLine;

    /// <summary>Whether the player has a row, in the ranking or below it.</summary>
    private bool hasOwnRow;

    /// <summary>The index of the player's own row in the ranking, or -1 if they aren't in it.</summary>
    private int ownIndex = -1;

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
        Pinned.Pressed += () =>
            List.ScrollTo(ownIndex < 0 ? List.End : List.TopOf(ownIndex) - (List.Height - rowHeight) / 2);
    }

    /// <summary>Shows a ranking, the best first. The list keeps its scroll position.</summary>
    /// <param name="cut">A red line with a text. <c>Before</c> is the number of the row below the line, counted from 0.</param>
    public void Show(IReadOnlyList<T> ranking, Func<T, bool>? isOwn = null, (int Before, Words Words)? cut = null)
    {
        // Reading the sizes finishes a pending layout, which would otherwise look up the old rows' numbers in the new ranking.
        _ = Size;
        _ = List.End;
        items = [.. ranking];
        redLine = cut;
        ownIndex = isOwn is null ? -1 : items.FindIndex(item => isOwn(item));
        hasOwnRow = ownIndex >= 0;
        List.Padding = List.Padding with { Bottom = Gap.Tiny };
        List.Items = [.. Enumerable.Range(0, items.Count)];
        if (hasOwnRow) FillRow(Pinned, items[ownIndex], FirstRank + ownIndex, isOwn: true);
    }

    /// <summary>Shows the row of a player who isn't in the ranking, pinned to the lower edge. Call it after <see cref="Show"/>.</summary>
    /// <param name="rank">The player's place, or 0 if it is not known.</param>
    public void ShowOwnBelow(T item, int rank)
    {
        hasOwnRow = true;
        ownIndex = -1;
        FillRow(Pinned, item, rank, isOwn: true);
        List.Padding = List.Padding with { Bottom = rowHeight + Gap.Medium };
        // The list lays out its rows again, with the new padding.
        List.Items = List.Items;
    }

    private void FillRow(Column holder, int number)
    {
        if (holder.Children.Count == 0)
        {
            var words = ui.Heading("", TypeSize.Tiny + 2, Theme.Red);
            words.Wraps = false;
            holder.Add(new Row(Gap.None, words) { Ground = ui.Art["ui/CutLine"], Height = 64, Padding = new(90, 0), FillsWidth = true });
            var newRow = holder.Add(new RankRow(ui, rowHeight) { IsEnabled = Chosen is not null });
            newRow.Pressed += () => Chosen?.Invoke(items[List.Shown.First(shown => shown.Row == holder).Index]);
        }
        var cutLine = holder.Children[0];
        cutLine.IsVisible = redLine?.Before == number;
        if (cutLine.IsVisible) ((Label)cutLine.Children[0]).Words = redLine!.Value.Words;
        FillRow((RankRow)holder.Children[1], items[number], FirstRank + number, isOwn: number == ownIndex);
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
        var lowestY = List.Height - rowHeight - Gap.Tiny;
        // Measured up from the next row, because a cut line may be above the player's own row.
        var ownY = ownIndex < 0 ? float.MaxValue : List.TopOf(ownIndex + 1) - Gap.Tiny - rowHeight - List.Offset;
        Pinned.IsVisible = hasOwnRow && (ownY < 0 || ownY > lowestY + 1);
        Pinned.Width = List.Width - List.Padding.Sum.X;
        Pinned.Pivot = TopLeft;
        Pinned.Place = new(List.Padding.Left, ownY < 0 ? 0 : lowestY);
    }
}
