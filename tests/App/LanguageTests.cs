/*
 * These tests cover which language the game speaks, how its texts are looked up and filled in, and
 * which faults the checks report. Some drive a whole game, others use Start to build a
 * LocalizationManager that takes its tables from a temporary folder. The constructor puts the list
 * of languages and the English table there, and Write adds others, so a language has texts only if
 * the test has written them. Tables and saved choices have to be in place before Start, which
 * loads the chosen language right away.
 */
using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.DevTools.Checks;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Tests.App;

public sealed class LanguageTests : IDisposable
{
    /// <summary>
    /// Broken tables are written here, so the game's own assets stay untouched.
    /// </summary>
    private readonly TempFolder folder = new();
    private readonly AssetFiles assets = new(AssetFolder.Find());

    public LanguageTests()
    {
        // File.Copy creates no folders, so both have to exist before the copies.
        Directory.CreateDirectory(folder.PathOf("texts"));
        Directory.CreateDirectory(folder.PathOf("data"));
        File.Copy(assets.PathOf("data/languages.json"), folder.PathOf("data/languages.json"));
        File.Copy(assets.PathOf("texts/English.json"), folder.PathOf("texts/English.json"));
    }

    public void Dispose() => folder.Dispose();

    [Fact]
    public void OK_changes_the_language_of_open_panels_and_the_choice_survives_a_kill()
    {
        using var game = new DrivenGame { Level = 4 };
        // Choosing Deutsch and going back without OK must change nothing.
        game.Drive("home; press Settings; press Language; press Deutsch; back").Expect(look => look.Texts.Contains("Music"));
        game.Drive("press Language; press Deutsch; press OK").Expect(look => look.Texts.Contains("Musik"));
        // The preference holds German as 3, although its index is 2 elsewhere in these tests. The
        // two numbers must not be mixed up.
        const string idOfGerman = "3";
        Assert.Equal(idOfGerman, game.Game.Preferences.Get("currntLangaugeId"));
        // OK is pressed without choosing anything, so the list has to open with the current
        // language selected; otherwise this would switch it.
        game.Kill().Drive("home; press Settings; press Language; press OK").Expect(look => look.Texts.Contains("Musik"));
    }

    [Fact]
    public void Each_text_is_collected_only_once_across_starts_and_numbers_never()
    {
        using var data = new DataFolder(folder.PathOf("player"), Log.Silent);
        // Each round is one start of the game with a new collector on the same folder. ReadAllText
        // brings back the lines of the round before, which is how the second "Stop" is recognised.
        // Texts are split into lines, and "12" is dropped as a number.
        foreach (var text in new[] { "Play\n12\nStop", "Stop\nGo" })
        {
            var collector = new MultiLanguageTextCollector(data, Log.Silent);
            collector.ReadAllText();
            collector.AddThis(text);
            collector.WriteAllText();
        }
        Assert.Equal("Play\nStop\nGo", File.ReadAllText(data.PathOf(MultiLanguageTextCollector.path)));
    }

    [Fact]
    public void A_new_player_is_asked_for_the_language_once_before_the_first_lesson()
    {
        using var game = new DrivenGame { Level = 2, Player = root => root.MyDB.Grant(RewardTypes.Star, 1) };
        game.Drive("press Skip").WaitUntil(() => game.Look.Open.Contains("Language"));
        // The order is the point: the lesson may open only after the language has been confirmed.
        game.Drive("press OK").WaitUntil(() => game.Look.Open.Contains("Lesson"));
        game.Drive("press Skip; wait 3").Expect(look => look.Open is []);
        // The lesson might come again after a kill, so only the question for the language is ruled
        // out.
        game.Kill().Drive("wait 6").Expect(look => !look.Open.Contains("Language"));
    }

    // A save names the language by its code or an index, where 0 stands for no choice. Only English and German (index 2) have texts here.
    // The game's code for German is "gr", and the system's "de".
    [Theory]
    [InlineData(null, 0, "", "en", false)]
    [InlineData(null, 0, "fr de", "gr", false)]
    [InlineData(null, 0, "en de", "en", false)]
    [InlineData("en", 0, "de", "en", false)]
    [InlineData(null, 2, "", "gr", false)]
    [InlineData(null, 99, "", "en", true)]
    [InlineData("../x", 0, "de", "gr", true)]
    [InlineData("fr", 0, "", "en", true)]
    public void The_game_uses_the_chosen_or_the_systems_language(
        string? savedCode, int savedIndex, string system, string spoken, bool complains)
    {
        // With "fr de" the system prefers French, which has no table here, so its second choice
        // wins. A saved "en" beats a German system. An unknown code such as "../x" or an index
        // such as 99 is reported and then treated as no choice.
        Write("German", """{ "Button/Play": "Spielen" }""");
        var log = new List<string>();
        var outside = new OutsideWorld { Locales = [.. system.Split(' ').Select(language => new Locale(language))] };
        using var game = new GameRoot(new() { Outside = outside, Log = new((_, line) => log.Add(line)) });
        // The choice has to be saved before Start, which reads it.
        game.SPrefs.SetInt(DBKeys.MultiLagSelect, savedIndex);
        if (savedCode is not null) game.SPrefs.SetString("Language", savedCode);

        Assert.Equal(spoken, Start(game).ActiveLanguage);
        Assert.Equal(complains, log.Exists(line => line.Contains("does not speak")));
        // Falling back to another language must not overwrite the saved code: a player who chose
        // "fr" hears English here but keeps the choice.
        Assert.Equal(savedCode ?? "", game.SPrefs.GetString("Language"));
    }

    [Theory]
    [InlineData("""{ "Button/Play": "Spie""", "Play")]
    [InlineData("[1, 2]", "Play")]
    [InlineData("", "Play")]
    [InlineData("""{ "Button/Yes": null, "Button/Play": "Spielen", "Button/Play": "Los" }""", "Spielen")]
    public void A_broken_table_is_logged_and_its_valid_texts_are_used(string table, string play)
    {
        // Among these tables are one cut off inside a text and one that is a list instead of an
        // object. They give no German at all, so "Play" stays English. In the last one, the first
        // of two equal keys wins, and the null leaves "Yes" in English.
        Write("German", table);
        using var game = new DrivenGame
        {
            Level = 4,
            Player = root => root.SPrefs.SetString("Language", "gr"),
            Features = () => [new LanguageFeature(new(folder.Path)), new SettingsFeature()],
            ExpectedErrors = { "texts/German.json" },
        };
        game.Drive("home; press Settings").Expect(look => look.Texts.Contains("Music"));

        Assert.Equal((play, "Yes"), (game.App.Ui.Texts["Button/Play"].ToString(), game.App.Ui.Texts["Button/Yes"].ToString()));
        Assert.Contains(game.Log, line => line.Contains("texts/German.json"));
        // The check has to find the same fault in the folder that the game logs while running.
        Assert.NotEmpty(new LanguagesCheck().FindFaults(new(folder.Path)));
    }

    // Without any values, the placeholders stay. Otherwise, a placeholder without a value disappears.
    [Theory]
    [InlineData("", "[[n]] & [[n]]")]
    [InlineData("n 5", "5 & 5")]
    [InlineData("m 5", " & ")]
    [InlineData("n", " & ")]
    [InlineData("n Button/Play", "Spielen & Spielen")]
    public void Values_replace_their_placeholders(string namesAndValues, string expected)
    {
        // The table also shows what is tidied up: &amp; becomes &, and the line break at the end
        // goes away.
        Write("German", """{ "Both": "[[n]] &amp; [[n]]\r\n", "Button/Play": "Spielen" }""");
        using var game = new GameRoot();
        var languages = Start(game);
        languages.ChangeLanguage("gr");
        // Names and values alternate in this list. "n" alone is a name without a value, and "m 5"
        // gives a value to a name that the text doesn't use. A value that is itself a key, such as
        // Button/Play, is translated first.
        var list = namesAndValues.Split(' ', StringSplitOptions.RemoveEmptyEntries);

        Assert.Equal(expected, languages.GetLocalizedString("Both", list));
        // The result is keyed by language code. English has no text for "Both", so it is left out.
        Assert.Equal(new() { ["gr"] = expected }, languages.GetLocalizedStrings("Both", list));
        const int french = 1;
        const int german = 2;
        // This call starts from the English text rather than from a key, and takes the language as
        // an index.
        Assert.Equal("Spielen", languages.LoadFromXmlFromMultiLanguage(english: "Play", german));
        // French has no texts here.
        Assert.Equal("", languages.LoadFromXmlFromMultiLanguage(english: "Play", french));
    }

    /// <summary>
    /// The rows without a fault are as important as the others: "&lt;3" isn't a mark, and the
    /// narrow space and the soft hyphen in the French text are allowed. &lt;B&gt; is a fault
    /// because only the small letter works as a mark, so players would see it. A plural has to be
    /// chosen by {0}, the name that the game fills in.
    /// </summary>
    [Theory]
    [InlineData("German", """{ "Button/Play": "Spielen <3" }""", null)]
    [InlineData("German", """{ "State/Locked": "Ab Level [[stufe]]" }""", "State/Locked names [[stufe]], but the game fills in [[level]]")]
    [InlineData("German", """{ "Level/Number": "Level" }""", "Level/Number names no value")]
    [InlineData("German", """{ "Button/Play": "<b>Spielen" }""", "</b>")]
    [InlineData("German", """{ "Button/Play": "<B>Spielen</B>" }""", "shows its marks")]
    [InlineData("German", """{ "Level/Number": "{0} {0:Züge}" }""", "shows its marks")]
    [InlineData("German", """{ "Level/Number": "{0} {n:Zug|Züge}" }""", "chooses its plural by n")]
    [InlineData("German", """{ "Button/Play": "Играть" }""", "the typeface lacks")]
    [InlineData("French", """{ "Button/Play": "Jouer\u202f! Al\u00adlez" }""", null)]
    [InlineData("Klingon", """{ "Button/Play": "Quj" }""", "no language has this name")]
    public void The_check_reports_wrong_texts_but_not_missing_ones(string language, string table, string? fault)
    {
        Write(language, table);
        var faults = new LanguagesCheck().FindFaults(new(folder.Path)).ToList();

        if (fault is null) Assert.Empty(faults);
        else Assert.Contains(fault, Assert.Single(faults).Text);
    }

    [Theory]
    [InlineData("English", 1500, "1,500 coins")]
    [InlineData("German", 1, "1 Münze")]
    [InlineData("German", 0, "0 Münzen")]
    [InlineData("German", 1234567, "1.234.567 Münzen")]
    [InlineData("French", 0, "0 pièce")]
    [InlineData("French", 1500, "1\u00a0500 pièces")]
    public void Numbers_and_plurals_follow_the_language(string language, int coins, string expected)
    {
        // These are the game's real tables, not the copies in the folder. ToFormat gives a value
        // that serves both for the separators and for choosing the plural: zero takes the plural
        // in German but the singular in French.
        var texts = new Texts(assets.Read($"texts/{language}.json"), Log.Silent);
        Assert.Equal(expected, texts["{0} Coins", (Name: "0", Value: texts.ToFormat(coins))].ToString());
    }

    [Fact]
    public void Untranslated_texts_are_found_in_the_English_table_in_rooms_and_in_levels()
    {
        foreach (var file in assets.Find("art/home/character1", "").Append("levels/17.json"))
        {
            // The files lie in deeper folders than the constructor has made.
            Directory.CreateDirectory(Path.GetDirectoryName(folder.PathOf(file))!);
            File.Copy(assets.PathOf(file), folder.PathOf(file));
        }
        Write("German", """{ "Button/Play": "Spielen" }""");
        // Single holds because German is the only translation with a table; languages without one
        // aren't listed.
        var missing = Assert.Single(MissingTexts.Find(new(folder.Path))).Keys;

        foreach (var key in new[] { "Button/Yes", "Task/Light the oven", "Story/Woof!", "Crates" }) Assert.Contains(key, missing);
        // Button/Play has its German text. Editor/Save has none, yet it mustn't be counted as
        // missing.
        Assert.DoesNotContain(missing, key => key is "Button/Play" or "Editor/Save");
        // All are reported in a single line.
        Assert.Contains($"{missing.Count} texts are missing", Assert.Single(new MissingTexts().FindFaults(new(folder.Path))).Text);
    }

    [Theory]
    [InlineData("Los", null)]
    [InlineData("Jetzt endlich spielen", "shrinks")]
    [InlineData("Jetzt endlich das nächste Level der Bäckerei spielen", "is cut")]
    public void The_proofreader_reports_a_text_that_does_not_fit(string play, string? fault)
    {
        Write("German", $$"""{ "Button/Play": "{{play}}" }""");
        using var stage = new Platform.TestStage(isUnattended: true);
        // The label is fixed at 240 wide and may not wrap, so a longer text can only shrink, and
        // is cut when shrinking isn't enough. The three rows reach these stages one after the
        // other.
        var label = stage.Root.Add(new Label(stage.Stage.Lettering, stage.Stage.Texts["Button/Play"], 50) { Width = 240, Wraps = false });
        // The label is created with the English text; the proofreader has to put the German one in
        // by itself before it measures.
        var faults = new Proofreader(new(folder.Path)).FindFaults(stage.Stage);

        if (fault is null) Assert.Empty(faults);
        else Assert.Contains(fault, Assert.Single(faults));
        // Afterwards the stage is English again.
        Assert.Equal("Play", label.Text);
    }

    /// <summary>
    /// The file is named after the language, such as German, not after its code "gr".
    /// </summary>
    private void Write(string language, string table) => File.WriteAllText(folder.PathOf($"texts/{language}.json"), table);

    /// <summary>
    /// The list of languages and the English texts come from the real assets, but the other tables
    /// from the temporary folder.
    /// </summary>
    private LocalizationManager Start(GameRoot game)
    {
        var collection = new Game.Foundation.Figures(name => assets.Read($"data/{name}"), Log.Silent).Read<LanguageCollection>()!;
        var english = new Texts(assets.Read("texts/English.json"), Log.Silent);
        var languages = new LocalizationManager(game, english, collection, new(folder.Path));
        languages.LoadCurrentSelectedLanguage();
        return languages;
    }
}
