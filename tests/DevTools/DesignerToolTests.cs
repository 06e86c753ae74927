/*
 * Covers the helpers for designers: reading tables into records and goals, editing a sheet,
 * padding pictures, listing the contents of tile maps and keeping file names inside a folder.
 * Tables and maps are passed as text, and `FakeOutside` stands in for the web, so no network is
 * needed. Only the test that edits a sheet writes to disk, in a temporary folder.
 */
using Dornapel.Game.DevTools;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Storage;

namespace Dornapel.Tests.DevTools;

public sealed class DesignerToolTests
{
    /// <summary>The first two properties differ only in their capitals. A column "Card Id" fills the first.</summary>
    private sealed class Card
    {
        public int cardid { get; set; }

        public int CardId { get; set; }

        /// <summary>
        /// The default shows whether an empty cell leaves a property alone: it must still be "none"
        /// after reading.
        /// </summary>
        public string text { get; set; } = "none";

        public int[] steps { get; set; } = [];

        public RewardTypes kind { get; set; }
    }

    [Fact]
    public void A_table_fills_records_by_the_names_of_its_columns()
    {
        // In a cell, a quote is written as "" or \", and a line break as \n.
        const string table =
            "Card Id,text,steps,kind\r\n"
            + "\r\n"
            + """2,"a,""b\"\nc","1,2,3",Coin""" + "\n"
            + "4,,\n";
        // Covers mixed line ends, an empty line that makes no record, quoted commas, and a last
        // row that stops before the fourth column.
        var cards = CSVParser.Deserialize<Card>(table);

        // `CardId` stays 0 because the column went to `cardid`. The second record keeps its
        // defaults for the text and the steps.
        Assert.Equal([(2, 0, "a,\"b\"\nc", 3), (4, 0, "none", 0)],
            cards.Select(card => (card.cardid, card.CardId, card.text, card.steps.Length)));
        Assert.Equal(RewardTypes.Coin, cards[0].kind);
    }

    /// <summary>
    /// 2.5 becomes 2 and 3.5 becomes 4; rounding halves up would give 3 for the first.
    /// </summary>
    [Fact]
    public void Halves_are_rounded_to_the_even_number() =>
        Assert.Equal([2, 4], CSVParser.Deserialize<Card>("cardid\n2.5\n3.5").Select(card => card.cardid));

    [Fact]
    public void A_table_can_have_a_row_for_each_property()
    {
        // Here each row names a property and its value. The blank after "CardId " is ignored, and
        // the row without a name is passed over instead of ending the reading.
        var card = CSVParser.DeserializeIdValue<Card>("id,value\nCardId ,7\n,8", idColumn: 0, valueColumn: 1, Log.Silent);
        Assert.Equal(7, card.CardId);
    }

    /// <summary>
    /// Rows and columns count from 1, and the heading is row 1, so "many" in the second record is
    /// in row 3. In the second case both columns lead to `cardid`, and the later one is at fault.
    /// </summary>
    [Theory]
    [InlineData("", "Row 1, column 1")]
    [InlineData("Card Id,cardid", "Row 1, column 2")]
    [InlineData("text,cardid\na,1\nb,many", "Row 3, column 2")]
    [InlineData("kind\nGold", "Row 2, column 1")]
    public void A_fault_in_a_table_is_reported_with_its_row_and_column(string table, string place) =>
        Assert.StartsWith(place, Assert.Throws<FormatException>(() => CSVParser.Deserialize<Card>(table)).Message);

    [Fact]
    public async Task Goals_are_loaded_from_an_address_and_a_reward_is_added_to_each()
    {
        // The goal of 25 has an empty cell, which means no coins at all and not a reward of 0.
        var web = new FakeOutside { Files = { ["https://bakery.example/goals.csv"] = "Target,Coins\n10,50\n25,\n0,5\n"u8.ToArray() } };
        var table = RewardTable.Read(await new SheetDataSo("https://bakery.example/goals.csv", web).ReadText());
        table.AddIntoData(RewardTypes.Star, 1);

        // The goals keep the order of the table, 10, 25, 0, and aren't sorted by amount.
        Assert.Equal(
            ["10: Coin 50, Star 1", "25: Star 1", "0: Coin 5, Star 1"], table.Goals.Select(goal => $"{goal.targetAmount}: {goal.reward}"));
    }

    /// <summary>
    /// With semicolons the whole heading is read as the name of one column, which is why the fault
    /// is in column 1.
    /// </summary>
    [Theory]
    [InlineData("Row 2, column 2", "Target,Coins\n10,lots")]
    [InlineData("Row 1, column 2: \"Coin\" is none of the columns Target, Coins,", "Target,Coin,TapBreaker\n5,100,1")]
    [InlineData("Row 1, column 1: \"Target;Coins\"", "Target;Coins\n5;100")]
    public void A_fault_in_a_table_of_goals_is_reported_with_its_row_and_column(string fault, string table) =>
        Assert.StartsWith(fault, Assert.Throws<FormatException>(() => RewardTable.Read(table)).Message);

    [Fact]
    public async Task A_row_is_appended_or_written_from_a_given_cell_on()
    {
        using var temp = new TempFolder();
        var sheet = new SheetDataSo(temp.PathOf("sheet.csv"), new FakeOutside());
        sheet.AppendToSheet(["a", "b", "c"]);
        // Overwrites only B1; A1 and C1 stay. The comma in the value has to survive writing and
        // reading, so it needs quotes in the file.
        sheet.WriteToSheet(["x,y"], "B1");
        // The sheet has one row so far, so an empty second row and an empty A3 must be filled in
        // for the cell to land in B3.
        sheet.WriteToSheet(["z"], "B3");

        Assert.Equal(["a|x,y|c", "", "|z"], (await sheet.UpdateStats()).Select(row => string.Join('|', row)));
    }

    /// <summary>
    /// Blocks are 4 pixels wide and high. With a <paramref name="compressedSide"/> of 0, the copy is as large as the picture.
    /// </summary>
    [Theory]
    [InlineData(0, 130, 64, 132, 64)]
    [InlineData(512, 1000, 500, 1000, 500)]
    // When the width shrinks to 512, a height of 300 becomes 154, which isn't a multiple of 4, and 304 becomes 156.
    [InlineData(512, 1000, 300, 1000, 304)]
    public void A_picture_is_padded_until_its_compressed_copy_consists_of_whole_blocks(
        int compressedSide, int width, int height, int paddedWidth, int paddedHeight)
    {
        // For example, 1000 x 500 shrinks to 512 x 256, which is 128 x 64 whole blocks, so nothing
        // is added.
        var converter = new SpriteCompressionResolutionConverter(targetDividableRatio: 4, targetCompressionSize: compressedSide);
        Assert.Equal((paddedWidth, paddedHeight), converter.ConvertSpritesAccordingToTargetResolution((width, height)));
    }

    [Fact]
    public void Each_tile_is_listed_where_it_appears_first()
    {
        // Tile 1 stands twice in the first map and once more in the second, but is listed only
        // once. Of the two properties, only the one for the cubes counts as a target; `maxMoves`
        // doesn't.
        var maps = new TestModule(
        [
            ("map_1", """{ "layers": [{ "name": "grid", "data": [1, 1] }], "properties": { "maxMoves": "9", "redCubeGoal": "5" } }"""),
            ("map_2", """{ "layers": [{ "name": "group1", "data": [1, 56], "objects": [{ "gid": 91, "id": 4 }] }] }"""),
        ]);

        Assert.Equal(
        [
            "---- LayerName : grid , at : 1", "ID : 1 , at : 1 SolidColor1", "---- LayerName : group1 , at : 2",
            "ID : 56 , at : 2 Ice , layer name : group1", "GroupID : 91 , at : 2 Group2 , Group",
        ], maps.GetIDWithLevel());
        Assert.Equal(["redCubeGoal , level :1"], maps.GetAllTargetNames());
        Assert.Equal(["Ice Item found in level : map_2"], maps.CheckObjectApperasOnWhichLevel([56], "Ice"));
    }

    [Fact]
    public void A_map_of_version_1_2_is_read_like_an_older_one()
    {
        // Here the properties are a list of names and values instead of an object, and some
        // numbers have fractions. The layer has no `data`, only objects.
        var maps = new TestModule([("map_1", """
            {
              "version": 1.2, "tiledversion": "1.2.4", "properties": [{ "name": "redCubeGoal", "type": "int", "value": 5 }],
              "layers": [{ "name": "group1", "opacity": 0.5, "objects": [{ "gid": 91, "id": 4, "x": 12.5, "y": 64, "rotation": 0 }] }]
            }
            """)]);

        Assert.Equal(["---- LayerName : group1 , at : 1", "GroupID : 91 , at : 1 Group2 , Group"], maps.GetIDWithLevel());
        Assert.Equal(["redCubeGoal , level :1"], maps.GetAllTargetNames());
    }

    [Theory]
    [InlineData("../../x.png")]
    [InlineData("/etc/x.png")]
    [InlineData("a/..\\..\\.. /x.png")]
    public void No_name_leads_out_of_a_tools_folder(string name)
    {
        var root = Path.GetFullPath("tools");
        // The separator after the root matters: without it, a neighbouring folder such as "tools2"
        // would pass as well. `GetFullPath` resolves the dots first, so the comparison is with the
        // place where a file would really land.
        Assert.StartsWith(root + Path.DirectorySeparatorChar, Path.GetFullPath(new ToolFolder(root).PathOf(name)));
    }
}
