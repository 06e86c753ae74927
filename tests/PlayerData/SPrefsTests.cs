/*
 * Checks the typed, encrypted preferences on top of a plain store of texts held in memory. Each
 * test gets a new store, and the tests look into it directly where the stored form matters, not
 * just the value read back. Everything that SPrefs logs is collected in a list, so that the number
 * of log lines can be checked too.
 */
using System.Globalization;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Tests.PlayerData;

public sealed class SPrefsTests : IDisposable
{
    private readonly Preferences store = new();
    private readonly StoreKeys keys = new();
    private readonly List<string> log = [];
    private readonly SPrefs prefs;

    public SPrefsTests() => prefs = new(store, keys, new Log((_, line) => log.Add(line)));

    [Fact]
    public void One_name_can_hold_a_value_of_each_type()
    {
        prefs.SetInt("cake", 5);
        prefs.SetBool("cake", true);
        prefs.SetString("cake", "");

        Assert.Equal((5, true), (prefs.GetInt("cake"), prefs.GetBool("cake")));
        // An empty text counts as a stored value, so the default must not replace it.
        Assert.Equal("", prefs.GetString("cake", defaultValue: "none"));
        // No float was set.
        Assert.Equal(9f, prefs.GetFloat("cake", defaultValue: 9));

        // One call removes the entries of all types under this name, as the empty store shows.
        prefs.DeleteKey("cake");
        Assert.False(prefs.HasKey("cake"));
        Assert.True(store.IsEmpty);
    }

    [Fact]
    public void Names_and_values_are_encrypted_as_in_existing_saves()
    {
        prefs.SetInt("CoinsStorage", 500);

        // Both literals pin the stored form. If salt, key or encryption changed, saves already on
        // players' devices could no longer be read.
        Assert.Equal("Gma7XrDg5TAniMqoSJtx5Q==", store.Get("7e7e4861481d0db8012a3ed7a4c849f324879fab"));
    }

    [Theory]
    [InlineData("not even Base64!")]
    // These two are Base64, but not encrypted with the right key.
    [InlineData("c2hvcnQ=")]
    [InlineData("AAAAAAAAAAAAAAAAAAAAAA==")]
    public void An_unreadable_entry_is_kept_and_logged_once_and_the_default_is_returned(string damage)
    {
        // Builds the entry's name as SPrefs does for an int, from salt and key, so that the damage
        // lands on the entry that GetInt reads.
        var name = Cryptor.GetSha1Hash(keys.IntSalt + "CoinsStorage");
        store.Set(name, damage);

        // Three reads must give the default each time but only one log line, and must not
        // overwrite the damaged text.
        for (var read = 0; read < 3; read++) Assert.Equal(7, prefs.GetInt("CoinsStorage", defaultValue: 7));

        Assert.Equal(damage, store.Get(name));
        Assert.Contains("CoinsStorage", Assert.Single(log));
    }

    [Fact]
    public void Numbers_and_dates_are_stored_the_same_way_in_every_country()
    {
        var home = CultureInfo.CurrentCulture;
        prefs.SetFloat("half", -0.5f);
        prefs.SetString("day", Timers.Text(new DateTime(2025, 12, 24)));
        // InvariantCulture is read-only, so the test changes a clone.
        var away = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        away.NumberFormat.NumberDecimalSeparator = ",";
        away.NumberFormat.NegativeSign = "minus ";
        away.DateTimeFormat.DateSeparator = ".";
        away.DateTimeFormat.ShortDatePattern = "dd/MM/yyyy";
        CultureInfo.CurrentCulture = away;
        try
        {
            Assert.Equal(-0.5f, prefs.GetFloat("half"));
            Assert.Equal(new DateTime(2025, 12, 24), Timers.Parse(prefs.GetString("day")));
            // Covers the other direction: written under the foreign culture and read under the
            // home one, whereas the values above go from home to foreign.
            prefs.SetInt("below", -3);
        }
        finally
        {
            // Restored even when an assertion fails, so that later code on this thread doesn't run
            // under the odd culture.
            CultureInfo.CurrentCulture = home;
        }
        Assert.Equal(-3, prefs.GetInt("below"));
    }

    [Fact]
    public void Lessons_of_another_version_are_kept_and_an_unreadable_list_is_set_aside()
    {
        var tutorials = new TutorialManager(new LumoLocalDataStorage(prefs));
        prefs.SetString("LumoTutorialData", """{"tutorialInfo":{"FutureLesson":1}}""");

        tutorials.CompleteTutorial(TutorialDataType.HammerTutorial);
        // The unknown lesson must survive the rewrite, or playing in this version would erase
        // progress made in another.
        Assert.Equal("""{"tutorialInfo":{"FutureLesson":1,"HammerTutorial":1}}""", prefs.GetString("LumoTutorialData"));

        prefs.SetString("LumoTutorialData", "{oops");
        Assert.False(tutorials.IsTutorialComplete(TutorialDataType.HammerTutorial));
        // Reading a broken list counts every lesson as open, but its text is first kept under a
        // second name.
        Assert.Equal("{oops", prefs.GetString("LumoTutorialData.damaged"));
    }

    public void Dispose() => prefs.Dispose();
}
