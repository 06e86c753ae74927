/*
 * Feeds small files with planted mistakes to the checks of the game's data and compares the faults
 * they report. Checks of levels get a `LevelText` together with the game's real assets, so that
 * names of pictures and texts can be looked up. The other checks get an `AssetFiles` over an empty
 * temporary folder, into which `Replace` puts just what the case needs. Some of them then report
 * missing files too, and those tests filter the faults or search among them instead of counting.
 * The last test turns this round and expects no fault in the real assets.
 */
using System.Text;
using Dornapel.Game.DevTools.Checks;
using Dornapel.Game.Levels;
using Dornapel.Platform.Storage;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.DevTools;

public class CheckTests
{
    [Fact]
    public void Boosters_after_the_last_move_and_a_missing_text_are_reported()
    {
        // Two mistakes: with 9 moves, boosters that come after move 9 come too late, and the
        // lesson names a text that is looked up as "Tutorial/nowhere". The faults are expected in
        // this order.
        const string Level = """
            {
              "moves": 9, "activeBoostersAt": 9, "goals": { "BlueColor": 9 }, "lesson": { "goals": "nowhere" },
              "board": ["....", "....", "...."]
            }
            """;
        var faults = new LevelFilesCheck().FindAllFaults(new(TestBoard.Assets), new("mine.json", Level));
        Assert.Equal(2, faults.Count);
        Assert.Contains("after move 9 none is left", faults[0]);
        Assert.Contains("no text \"Tutorial/nowhere\"", faults[1]);
    }

    // The number 0 stands for a designer's own level.
    [Theory]
    [InlineData(0, """ "spawners": { "s": { "CandyPatternType": "Once" } } """, "there is no field \"spawners.s.CandyPatternType\"")]
    [InlineData(0, """ "spawners": { "s": { "patternItems": [{ "dropItem": "Bomb" }] } } """, "Choose from dropItemType, obstacle")]
    [InlineData(7, """ "lesson": { "goals": "goals" }, "tutorialMaxLevelNumber": 7 """, "nobody ever gets it")]
    [InlineData(9, """ "lesson": { "mallet@0,0": "mallet" } """, "no TapBreaker before level 10")]
    [InlineData(0, """ "lesson": { "mallet@0,0": "mallet" }, "disabledBoosterTypes": ["TapBreaker"] """, "TapBreaker is switched off")]
    [InlineData(0, """ "candyInfoData": { "IsShowCandyInfo": true, "headerText": "Cups", "picture": "board/Cups" } """, "board/Cups")]
    [InlineData(0, """ "candyInfoData": { "IsShowCandyInfo": true, "headerText": "Hen", "IsSquareGroup": true } """, "blocks/None")]
    [InlineData(0, """ "candyInfoData": { "IsShowCandyInfo": true, "DropItemType": "Penguin" } """, "the card says nothing")]
    [InlineData(0, """ "bgId": 2 """, "no room 2")]
    [InlineData(0, """ "bgId": 0, "bgId": 1 """, "bgId stands 2 times")]
    [InlineData(0, """ "over": [["....", ".....", "..."]] """, "over[0]: row 2 from the top has 5 letters")]
    [InlineData(0, """ "board": ["....", ".....", "....", "...."] """, "row 2 from the top has 5 letters, but the board is 4 wide")]
    [InlineData(12, """ "goals": { } """, "goals: there are none")]
    [InlineData(101, """ "bgId": 0 """, "the game ends with level 100")]
    [InlineData(100, """ "lesson": { "goals": "goals" }, "tutorialMaxLevelNumber": 101 """, null)]
    [InlineData(0, """ "goals": { } """, null)]
    [InlineData(0, """ "candyInfoData": { "IsShowCandyInfo": true, "headerText": "Up", "DropItemType": "RocketVertical" } """, null)]
    public void Mistakes_in_a_playable_level_are_reported_and_nothing_else(int number, string fields, string? expectedFault)
    {
        // Goals and a board are filled in unless the row brings its own, since a second field of
        // the same name would be a fault of its own. The search includes the brace because
        // `"lesson": { "goals": "goals" }` has a field `goals` too, which must not count as the
        // goals of the level.
        var goals = fields.Contains("\"goals\": {") ? "" : "\"goals\": { \"BlueColor\": 3 },";
        var board = fields.Contains("\"board\":") ? "" : "\"board\": [\"....\", \"....\", \"....\"],";
        // The number decides which rules apply: empty goals are a fault in level 12 but not under
        // 0, and level 101 is one too many because the game ends with 100.
        var file = new LevelText("a.json", $$"""
            { "moves": 9, {{goals}} {{board}} {{fields}} }
            """, number);
        // The level has to be readable in spite of its mistake; these are faults that loading
        // alone doesn't reveal.
        Assert.Equal(9, file.Read().totalMoves);
        var faults = new LevelFilesCheck().FindAllFaults(new(TestBoard.Assets), file);
        // A row passes only with exactly one fault, so a check that starts to complain about the
        // filled-in parts breaks the rows here.
        if (expectedFault is null) Assert.Empty(faults);
        else Assert.Contains(expectedFault, Assert.Single(faults));
    }

    [Fact]
    public void Figures_that_name_missing_texts_or_pictures_are_reported()
    {
        using var folder = new TempFolder();
        AssetFiles assets = new(folder.Path);
        assets.Replace("texts/English.json", """{ "Event/Tea": "Tea" }"""u8);
        // An empty file is enough, as the picture only has to exist.
        assets.Replace("art/ui/Cup.svg", ""u8);
        // Title and picture can be found, so only `ui/Spoon` is left to report.
        assets.Replace("data/tea.json", """{ "title": "Event/Tea", "picture": "ui/Cup", "lost": "ui/Spoon" }"""u8);
        // The name of the bundle leads to the text "Shop/Tea_bundle", which English.json lacks.
        // The coin pack is complete as it stands and must add no fault, or the count of 2 below
        // fails.
        assets.Replace("data/shop.json", """
            {
              "bundles": [{ "name": "Tea_bundle", "picture": "ui/Cup", "rewards": { "Coin": 5 } }],
              "coinPacks": [{ "name": "Coins", "picture": "ui/Cup", "rewards": { "Coin": 5 } }], "coinsForAd": 20
            }
            """u8);
        // The order matters to the lines below: the fault in shop.json comes before the one in
        // tea.json.
        var faults = new NamedThingsCheck().FindFaults(assets).ToList();
        Assert.Equal(2, faults.Count);
        Assert.Contains("Shop/Tea_bundle", faults[0].Text);
        Assert.Contains("ui/Spoon", faults[1].Text);
    }

    /// <summary>
    /// Each row has one mistake, such as a missing comma, a negative price, an unknown name, a
    /// malformed address or a level listed twice.
    /// </summary>
    [Theory]
    [InlineData("settings.json", """{ "MaxLevel": 100 "CoinAmoutForLife": 100 }""")]
    [InlineData("settings.json", """{ "CoinAmoutForLife": -5 }""")]
    [InlineData("settings.json", """{ "MaxLevels": 100 }""")]
    [InlineData("settings.json", """{ "Server": "htp://play.example.org" }""")]
    [InlineData("settings.json", """{ "TimeAddresses": "https://example.org example.com" }""")]
    [InlineData("settings.json", """{ "PackAddress": "play.example.org/files/packs" }""")]
    [InlineData("remote-configuration.json", """{ "OpenAppAdConfig": "no" }""")]
    [InlineData("remote-configuration.json", """{ "LatestVersion": "v2.0.0" }""")]
    [InlineData("moves.json", """{ "data": [{ "level": 12, "moves": 25 }""")]
    [InlineData("moves.json", """{ "data": [{ "level": 12, "moves": 25 }, { "level": 12, "moves": 24 }] }""")]
    [InlineData("out-of-moves-offers.json", """[{ "coinAmount": 200, "moves": 5 }]""")]
    [InlineData("out-of-moves-offers.json", """[{ "coinAmount": -200, "moveCount": 5 }]""")]
    public void Mistakes_in_files_for_the_whole_game_are_reported(string file, string json)
    {
        using var folder = new TempFolder();
        AssetFiles assets = new(folder.Path);
        assets.Replace($"data/{file}", Encoding.UTF8.GetBytes(json));
        // The other files are missing, which is reported too.
        var lines = new FiguresCheck().FindFaults(assets).Select(fault => fault.Text);
        // Keeps only the faults that name the file under test and demands exactly one. In the row
        // with `moves` for `moveCount`, the unknown name and the absent one must therefore not be
        // reported separately.
        Assert.Single(lines, line => line.Contains(file) && !line.Contains("the file is missing"));
    }

    [Fact]
    public void A_starter_pack_that_is_listed_twice_or_does_not_exist_is_reported()
    {
        using var folder = new TempFolder();
        AssetFiles assets = new(folder.Path);
        // Changes the game's real list so that pack 0 stands in it twice and pack 17, which
        // doesn't exist, once. The replacement depends on the spacing in the file: if "[ 0," isn't
        // found, the text stays as it was and the count below fails.
        var packs = TestFigures.Read("starter-packs.json")!.Replace("[ 0,", "[ 0, 0, 17,", StringComparison.Ordinal);
        assets.Replace("data/starter-packs.json", Encoding.UTF8.GetBytes(packs));
        var faults = new StarterPacksCheck().FindFaults(assets).ToList();
        Assert.Equal(2, faults.Count);
        Assert.Contains("pack 0 is listed", faults[0].Text);
        Assert.Contains("no pack 17", faults[1].Text);
    }

    [Fact]
    public void Untranslated_texts_of_a_rooms_card_are_reported()
    {
        using var folder = new TempFolder();
        AssetFiles assets = new(folder.Path);
        Directory.CreateDirectory(folder.PathOf("levels"));
        // English lacks the texts as well, yet a single result is expected below.
        assets.Replace("texts/English.json", "{ }"u8);
        assets.Replace("texts/French.json", """{ "CharacterName/Baker": "Nella" }"""u8);
        // The card needs three texts. The baker's name is translated; the name of the room is
        // looked up with the prefix, and the line about the character is its own key. So the last
        // two are missing.
        assets.Replace("data/characterinfo.json", """
            { "CharacterAreaCount": 0, "PetAreaCount": 0, "AllEpisodesDetails": [ {
              "characterType": "Character", "EpisodeIndex": 4, "EpisodeName": "Tea Garden", "CharacterName": "Baker",
              "CharacterSprite": "BakerSad", "CharacterFinishSprite": "BakerHappy", "CharacterAboutInfo": "Tea!" } ] }
            """u8);
        // The names of rooms and of characters share the prefix "CharacterName/".
        Assert.Equal(["CharacterName/Tea Garden", "Tea!"], Assert.Single(MissingTexts.Find(assets)).Keys);
    }

    /// <summary>
    /// The folder is laid out as a server offers it, with the group `A` in the paths, and the
    /// game's own assets are passed beside it. Each of the three files has one thing wrong.
    /// </summary>
    [Fact]
    public void The_files_that_a_server_sends_are_checked_as_a_game_reads_them()
    {
        using var folder = new TempFolder();
        AssetFiles files = new(folder.Path);
        files.Replace("remote-configuration.json", """{ "InterstialConfig": "soon" }"""u8);
        // The server's list of moves must not be wrapped in "data", unlike the list in the game's own files.
        files.Replace("A/Moves.json", """{ "data": [{ "level": 12, "moves": 25 }] }"""u8);
        files.Replace("LevelData/A/Level7.json", "{ }"u8);
        var faults = ServedFiles.FindFaults(files, new(TestBoard.Assets)).ToList();
        // Asks only that each name occurs in some fault, so further faults and their order don't
        // matter.
        foreach (var name in (string[])["InterstialConfig", "A/Moves.json", "Level7.json"])
            Assert.Contains(faults, fault => fault.Contains(name));
    }

    [Fact]
    public void An_unknown_event_a_missing_row_and_an_endless_contest_in_the_calendar_are_reported()
    {
        using var folder = new TempFolder();
        AssetFiles assets = new(folder.Path);
        // A contest that pays by place needs an end, which the timer "None" doesn't give it; "Tea"
        // is no event at all; and SeasonPass is left out. Other events have no row either, so the
        // faults are searched and not counted.
        var rows = """{ "eventName": "BlastFeverEvent", "timerType": "None" }, { "eventName": "Tea", "timerType": "None" }""";
        assets.Replace("data/event-calendar.json", Encoding.UTF8.GetBytes($$"""{ "events": [ {{rows}} ] }"""));
        var faults = new EventsCheck().FindFaults(assets).ToList();
        Assert.Contains(faults, fault => fault.Text.Contains("BlastFeverEvent pays by place"));
        Assert.Contains(faults, fault => fault.Text.Contains("Tea is not an event"));
        Assert.Contains(faults, fault => fault.Text.Contains("SeasonPass has no row"));
    }

    /// <summary>
    /// Guards the real data: a mistake in a level, text or table that any of the checks finds makes
    /// the test run fail.
    /// </summary>
    [Fact]
    public void The_games_own_assets_have_no_faults() => Assert.Empty(IAssetCheck.FindAll(new AssetFiles(TestBoard.Assets)));
}
