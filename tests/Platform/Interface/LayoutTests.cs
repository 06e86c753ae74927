/*
 * Checks the sizes and positions that columns, rows and labels work out for themselves. Tests
 * build small trees, change a child and read the result at once, with no explicit layout call in
 * between. Most expected numbers are sums of box sizes, gaps and padding. The last two tests turn
 * to texts: how values fill placeholders, and how labels follow a change of language.
 */
using System.Numerics;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Tests.Platform.Interface;

public sealed class LayoutTests : IDisposable
{
    private const string Long = "Every level that your team wins brings the treasure a good deal closer";

    private readonly TestStage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_column_adjusts_as_its_children_grow_hide_and_leave()
    {
        Node first = Box(100, 40), inner = Box(60, 20), last = Box(20, 10);
        // The width is the widest box plus padding, 100 + 10. The height is 40 + 20 + 10 for the
        // boxes, 20 for two gaps and 10 for padding.
        var column = new Column(10, first, null, new Row(0, inner), last, new Node { Size = new(900), Floats = true }) { Padding = 5 };
        // Sizes include the padding and the gaps between the boxes. A null and a floating child take no space.
        Assert.Equal(new(110, 100), column.Size);

        // The last box now starts at 5 + 40 + 10 + 50 + 10 = 115. It is centred in the inner width
        // of 100, so its left edge is at 5 + 40 = 45.
        inner.Height = 50;
        Assert.Equal(new(45, 115), CornerOf(last, column));
        // A hidden child gives up its gap too: the height is 50 + 10 + 10 + 10 = 80.
        first.IsVisible = false;
        Assert.Equal(new(70, 80), column.Size);
        inner.Remove();
        // The row is empty now, but keeps its gap.
        Assert.Equal(new(30, 30), column.Size);
    }

    [Fact]
    public void A_filling_child_takes_the_space_left_by_the_others_and_gives_it_back()
    {
        Node right = Box(50, 30), list = new() { FillsWidth = true, FillsHeight = true }, foot = Box(10, 100);
        // The spacer pushes the right box to 400 - 50 = 350. The list gets what the row, the foot
        // and two gaps leave: 600 - 30 - 100 - 20 = 450.
        var page = new Column(10, new Row(10, Box(50, 30), new Spacer(), right), list, foot) { Size = new(400, 600) };
        Assert.Equal((new Vector2(350, 0), new Vector2(400, 450)), (CornerOf(right, page), list.Size));

        page.Width = 200;
        // Hiding the foot frees its 100 and one gap, so the list grows by 110 to 560.
        foot.IsVisible = false;
        Assert.Equal((new Vector2(150, 0), new Vector2(200, 560)), (CornerOf(right, page), list.Size));
    }

    /// <summary>
    /// A line ends after <paramref name="maxPerLine"/> boxes, or else at the row's width, into which four boxes fit.
    /// </summary>
    [Theory]
    [InlineData(10, null, 210, 100)]
    [InlineData(5, 2, 160, 100)]
    [InlineData(5, 4, 160, 50)]
    public void A_row_wraps_into_lines_and_centres_the_last_one(int boxCount, int? maxPerLine, float lastBoxX, float lastBoxY)
    {
        // Four boxes take 390 of the 410. Ten boxes make lines of 4, 4 and 2, each 50 below the
        // last; the final pair is 190 wide, starts at 110 and so has its second box at 210.
        var boxes = Enumerable.Range(0, boxCount).Select(_ => Box(90, 40)).ToList();
        var row = new Row(10, boxes) { Width = 410, Wraps = maxPerLine is null, MaxPerLine = maxPerLine ?? 0 };
        Assert.Equal(new(lastBoxX, lastBoxY), CornerOf(boxes[^1], row));
    }

    [Theory]
    [InlineData(Long)]
    [InlineData("https://example.org/a/very/long/address/that/has/no/space/in/it/at/all")]
    public void A_long_text_breaks_into_lines_beside_its_neighbours_and_a_short_one_takes_only_its_width(string text)
    {
        Label label = Text(text), score = Text("12");
        var row = new Row(10, Box(100, 100), new Column(0, label), score);
        var column = new Column(0, row) { Width = 600 };
        // The lower bound shows that the text uses the width on offer, and the upper one that it
        // breaks instead of pushing the row beyond the column, even without spaces.
        Assert.InRange(row.Width, 400, column.Width);
        Assert.True(label.LineCount > 2);
        Assert.Equal((1, Text("12").Size), (score.LineCount, score.Size));

        label.Text = "Hi";
        Assert.Equal((100, Text("Hi").Width), (row.Height, label.Width));
    }

    [Theory]
    [InlineData("[[name]] sends [[count]] <b>lives</b>", "[[count]]<b> sends 3 lives")]
    [InlineData("[[count]] and [[count]][[nobody]]", "3 and 3")]
    public void Values_fill_their_placeholders_and_are_never_parsed_themselves(string text, string expected)
    {
        stage.Stage.Texts.Use(new Dictionary<string, string> { ["Gift"] = text });
        // The name contains a placeholder and a tag, which must appear literally, while the text's
        // own tags vanish as markup. A placeholder without a value becomes empty.
        Assert.Equal(expected, stage.Stage.Texts["Gift", ("name", "[[count]]<b>"), ("count", 3)].ToString());
    }

    [Fact]
    public void Labels_on_and_off_the_stage_follow_a_change_of_language_and_move_their_neighbours()
    {
        var texts = stage.Stage.Texts;
        texts.Use(new Dictionary<string, string> { ["Win"] = "Win [[prize]]", ["Coins"] = "coins" });
        // These words contain other words and were made before the language changes. They must
        // look up both texts again, not keep the old strings.
        var words = texts["Win", ("prize", texts["Coins"].Stressed())];
        Label shown = Text(words), spare = Text(Words.Join("1. ", words));
        var row = stage.Root.Add(new Row(0, shown));
        var width = row.Width;

        texts.Use(new Dictionary<string, string> { ["Win"] = "[[prize]] gewinnen", ["Coins"] = "Taler" });
        Assert.True(row.Width > width);
        Assert.Equal(("Taler gewinnen", "1. Taler gewinnen"), (shown.Text, spare.Text));
    }

    private static Node Box(float width, float height) => new() { Size = new(width, height) };

    /// <summary>
    /// Goes by way of surface coordinates, so the node may lie at any depth below the holder.
    /// </summary>
    private static Vector2 CornerOf(Node node, Node holder) => holder.ToLocal(node.ToSurface(default));

    private Label Text(Words words) => new(stage.Stage.Lettering, words, 46);
}
