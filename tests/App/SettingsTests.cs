/*
 * Drives the settings page and the screens behind it by script, and checks what stays stored,
 * which entries appear and how failures are shown. Player starts a game with a given settings.json
 * and a fake outside world, whose files, opened pages and refusals the tests control. The help
 * reader is also tested directly, without a game.
 */
using Dornapel.Game.App;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Outside;

namespace Dornapel.Tests.App;

/// <summary>The settings, and the screens that they open.</summary>
public sealed class SettingsTests
{
    private readonly FakeOutside outside = new();

    [Fact]
    public void Switches_that_were_turned_off_are_still_off_when_a_killed_game_starts_again()
    {
        using var game = Player("{}");
        // The switches start turned on, so one press turns each off.
        game.Drive("home; press Settings; press Music; press Sound; press Hints; press Notifications");
        // The Chat switch is on the Social tab.
        game.Drive("press Social; press Chat").Kill();

        // The kill follows right after the last press, so the switches must have been stored by
        // then.
        Assert.True(game.App.Settings is { Music: false, Sound: false, Hints: false, Notifications: false, Chat: false });
        // The chat switch also has to reach this second flag after the restart.
        Assert.False(game.Game.Globalvariables.IsChatEnabled);
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("file:///bin/sh", false)]
    [InlineData("calc.exe", false)]
    [InlineData("https://bakery.example/terms", true)]
    public void Only_a_web_address_gets_a_button_and_is_copied_if_no_browser_opens(string address, bool isShown)
    {
        using var game = Player($$"""{ "PrivaryPolicyLink": "{{address}}" }""");
        game.Drive("home; press Settings").Expect(look => look.Texts.Contains("Terms") == isShown);
        // Without the button there is nothing to press, so the rest applies only to the web
        // address.
        if (!isShown) return;

        // From here on no browser opens. The address must then end up on the clipboard, where the
        // player can still use it.
        outside.Refuses = true;
        game.Drive("press Terms");
        Assert.Equal(address, game.App.Ui.Input.TextHost.Clipboard);
    }

    [Fact]
    public void A_list_of_games_that_fails_to_load_can_be_requested_again_and_is_then_kept()
    {
        const string list = "https://bakery.example/list";
        using var game = Player($$"""{ "MoreAppsList": "{{list}}" }""");
        // No file exists for the address yet, so the first request fails and offers "Try again".
        game.Drive("home; press Settings; press Social; press MoreApps");
        // The second request gets an answer, but it isn't valid JSON. That must count as a failure
        // too and leave the button in place.
        outside.Files[list] = "{ not json"u8.ToArray();
        game.Drive("press Try again");
        // The first entry isn't an object and has to be skipped without losing the one after it.
        outside.Files[list] =
            """["not a game", { "id": 1, "package_name": "file:///x", "app_name": "Jam", "section_id": "1" }]"""u8.ToArray();
        game.Drive("press Try again; press Jam; back");
        // With the files gone, a new request would fail, so Jam can appear below only from the
        // kept list.
        outside.Files.Clear();

        game.Drive("press MoreApps").Expect(look => look.Texts.Contains("Jam"));
        // The address in the list isn't a web address, so pressing Jam has opened nothing.
        Assert.Empty(outside.Pages);
    }

    [Fact]
    public void The_help_pairs_topics_with_dictionaries_and_questions_with_answers_by_their_order()
    {
        // The only dictionary belongs to the first topic, and the only answer to the first question, wherever they stand.
        var reader = new Vexo_FAQReader("""
            <!DOCTYPE plist SYSTEM "http://127.0.0.1:1/none.dtd">
            <plist><dict>
            <key>Topic</key><key>Topic without a dictionary</key><true/>
            <dict><string>First answer</string><key>First?</key><key>Second?</key></dict>
            </dict></plist>
            """, Log.Silent);

        // The second topic has no dictionary and is left out, which leaves a single one. Its
        // second question finds no answer and gets an empty text instead of being dropped.
        Assert.Equal([("First?", "First answer"), ("Second?", "")], Assert.Single(reader.Topics).Questions);
    }

    [Fact]
    public void A_broken_help_says_so_and_closes()
    {
        using var game = Player("{}");
        // The elements are never closed, so parsing fails. The error that this logs is announced
        // as expected.
        game.Data["help.xml"] = "<plist><dict>";
        game.ExpectedErrors.Add("Exception importing xml file");

        game.Drive("home; press Settings; press Help").Expect(look => look.Texts.Any(text => text.StartsWith("Help isn't available")));
        game.Drive("back").Expect(look => look.Open is ["Settings"]);
    }

    [Fact]
    public void The_country_is_kept_once_the_system_has_named_one()
    {
        // The options read this variable each time they are evaluated, so a new array takes effect
        // at the next start after a kill.
        Locale[] system = [new("de")];
        using var game = new DrivenGame { Level = 4, Options = options => options with { Outside = new() { Locales = system } } };
        // The game's default, because "de" names a language and no country.
        Assert.Equal("India", game.Game.GameUtilities.GetCurrentCountry);
        // The first locale still names no country, so the search must go on to the second, which
        // gives Austria.
        system = [new("de"), new("de", "AT")];
        Assert.Equal("Austria", game.Kill().Game.GameUtilities.GetCurrentCountry);
        system = [new("en", "US")];
        // The country found earlier is stored, and a system that now names another one doesn't
        // replace it.
        Assert.Equal("Austria", game.Kill().Game.GameUtilities.GetCurrentCountry);
    }

    private DrivenGame Player(string settings) => new()
    {
        Level = 10,
        Data = { ["settings.json"] = settings },
        Options = options => options with { Outside = outside.World },
    };
}
