/*
 * Checks a scrolling list that creates rows only for what is visible and fills them again for
 * other items. Items are plain numbers, and HeightOf gives each a fixed height, so tests can work
 * out where rows belong without asking the list. NewList builds the list on the stage with
 * callbacks that count how many rows are made and filled. The tests then move the list or replace
 * its items, and compare the rows' positions.
 */
using Dornapel.Platform.Chance;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Tests.Platform.Interface;

public sealed class RecyclableListTests : IDisposable
{
    private const int ListHeight = 600;
    private const float RowGap = 10;

    /// <summary>A row with its gap is at least 50 high. At each end, a part of another row may be visible.</summary>
    private const int MaxVisibleRows = ListHeight / 50 + 2;

    private readonly TestStage stage = new();
    /// <summary>
    /// Grows over a whole test, whereas the count of fillings below is reset before each move.
    /// Together they show that rows are reused and that only those near the view are filled.
    /// </summary>
    private int made;
    private int filled;

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(3, 1)]
    [InlineData(20, 1)]
    [InlineData(10_000, 1)]
    [InlineData(100, 3)]
    public void Rows_of_different_heights_fill_the_list_at_any_position_up_to_both_ends(int count, int perLine)
    {
        var list = NewList(count, perLine);
        var dice = new Dice(7);
        for (var i = 0; i < 200; i++)
        {
            filled = 0;
            // The steps range from less than a row to far beyond both ends of the shorter lists,
            // so small shifts, full replacements and stops at the ends all occur.
            list.Offset += dice.Pick([-90_000, -700, -35, 35, 700, 90_000]);
            var firstOfEachLine = list.Shown.Where(shown => shown.Index % perLine == 0).ToList();
            Assert.True(TopOf(list, firstOfEachLine[0].Row) <= RowGap);
            // The rows reach the lower edge, or the last item.
            Assert.Contains(
                list.Shown, shown => shown.Index == count - 1 || TopOf(list, shown.Row) + shown.Row.Height + RowGap >= ListHeight - 1);
            foreach (var (above, below) in firstOfEachLine.Zip(firstOfEachLine.Skip(1)))
            {
                // A line is as high as its tallest item: items 0 to 2 are 40, 77 and 114 high, so
                // the next line starts 124 lower. Another line follows, so this one is complete
                // and the range stays within the items.
                var height = Enumerable.Range(above.Index, perLine).Max(HeightOf);
                Assert.Equal(above.Row.Y + height + RowGap, below.Row.Y, tolerance: 0.5);
            }
            Assert.InRange(filled, 0, MaxVisibleRows * perLine);
        }
        // This limit covers all 200 moves and doesn't depend on the item count, so even 10,000
        // items must share a few rows.
        Assert.InRange(made, 1, (MaxVisibleRows + 2) * perLine);

        Glide(list, list.End);
        Assert.Equal(count - 1, list.Shown.Last().Index);
        Assert.All(list.Shown, shown => Assert.True(TopOf(list, shown.Row) + shown.Row.Height <= ListHeight + 0.5));
        Glide(list, 0);
        Assert.Equal((0, 0), (list.Shown.First().Index, list.Offset));
    }

    [Fact]
    public void Visible_rows_do_not_jump_while_unmeasured_ones_appear_above()
    {
        // Starting at the end leaves the rows above unmeasured. Their real heights become known
        // only while scrolling up, which must not shift the rows already in view.
        var list = NewList(500, staysAtEnd: true);
        for (var i = 0; i < 100; i++)
        {
            var (index, row) = list.Shown.First();
            var top = TopOf(list, row);
            list.Offset -= 130;
            // The row is looked up again by its index, because another node may show the item by
            // now.
            Assert.Equal(top + 130, TopOf(list, list.Shown.Single(shown => shown.Index == index).Row), tolerance: 0.1);
        }
    }

    [Fact]
    public void A_chat_scrolls_to_new_lines_unless_the_player_reads_older_ones()
    {
        var list = NewList(50, staysAtEnd: true);
        list.Items = [.. Enumerable.Range(0, 53)];
        Assert.Equal((52, list.End), (list.Shown.Last().Index, list.Offset));

        list.Offset -= 1000;
        var before = Seen();
        // Thirty older lines are added above, and seven new ones below.
        list.Items = [.. Enumerable.Range(-30, 90)];
        // The items run from -30 to 59, so each old item's index has risen by 30. Seen therefore
        // compares the items and their positions, not the indices.
        Assert.Equal(before, Seen());

        List<(int, int)> Seen() => [.. list.Shown.Select(shown => (list.Items[shown.Index], (int)MathF.Round(TopOf(list, shown.Row))))];
    }

    [Fact]
    public void A_row_that_unfolds_moves_those_below_and_a_list_that_shrinks_still_shows_its_rows()
    {
        var list = NewList(500);
        var rows = list.Shown.ToList();
        rows[0].Row.Height = 300;
        Assert.Equal(300 + RowGap, TopOf(list, rows[1].Row));

        list.JumpTo(400);
        // Both rows fit into the view, so the offset from the jump to row 400 no longer makes
        // sense and the list must return to its top.
        list.Items = [0, 1];
        Assert.Equal([0, 1], list.Shown.Select(shown => shown.Index));
        Assert.Equal(0, TopOf(list, list.Shown.First().Row), tolerance: 0.1);
        list.Items = [];
        Assert.Empty(list.Shown);
    }

    /// <summary>
    /// Gives 40 to 199; item 5, for example, is 65 high. Without Abs, the remainder for the
    /// negative items of the chat test could be negative and the height too small.
    /// </summary>
    private static float HeightOf(int item) => 40 + Math.Abs(item) * 37 % 160;

    private static float TopOf(Node list, Node row) => list.ToLocal(row.ToSurface(default)).Y;

    private void Glide(ScrollView list, float to)
    {
        list.ScrollTo(to);
        // Thirty frames are half a second, within which the glide must have arrived. ShowMotions
        // applies the motion after each advance.
        for (var frame = 0; frame < 30; frame++)
        {
            stage.Clocks.Advance(1 / 60.0);
            stage.Clocks.Real.ShowMotions();
        }
    }

    private Vexo_VerticleRecyclableScrollView<Node, int> NewList(int count, int perLine = 1, bool staysAtEnd = false)
    {
        var list = new Vexo_VerticleRecyclableScrollView<Node, int>(RowGap, Make, Fill)
        {
            ColoumnCount = perLine,
            StaysAtEnd = staysAtEnd,
        };
        list.Items = [.. Enumerable.Range(0, count)];
        // The column's fixed size gives the list its height of 600, on which all expected
        // positions rest.
        stage.Root.Add(new Column(0, list) { Size = new(400, ListHeight) });
        return list;

        Node Make()
        {
            var row = new Node { Name = $"{made}" };
            made++;
            return row;
        }

        void Fill(Node row, int item)
        {
            filled++;
            row.Height = HeightOf(item);
        }
    }
}
