/*
 * Builds the rows of the Player, Events and More tabs, from which Page takes the ones for the
 * chosen tab. Commands with a number become a FieldRow, which parses the entry and shows the
 * returned sentence. Plain buttons go through Doing, which catches errors and reports whether the
 * save was written, or through Opening, which closes the panel first. The feature cheats are split
 * by group: those that clear something go on the Events tab, the others on More.
 */
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.DevTools;

// The contents of the tabs.
public sealed partial class CheatPanel
{
    private IEnumerable<Node> PlayerRows()
    {
        var game = tools.App.Game;
        var db = tools.App.Game.MyDB;
        var allowTimeChangeToggle = new Toggle(Stage) { Name = "Allow time change", IsOn = game.Globalvariables.CheatAllowTimeChange };
        // Subscribed after IsOn has its first value, so building the page can't run the cheat.
        allowTimeChangeToggle.Switched += cheats.Toggle_AllowTime;
        var holder = new Node { Size = new(80, Bench.Target + 2) };
        holder.Add(allowTimeChangeToggle).Place = holder.Size / 2;
        // Makes the toggle 76 wide whatever the size of its picture: one 152 wide gets a scale of
        // 0.5. In the holder of 80, that leaves 2 on each side.
        allowTimeChangeToggle.Scale = 76 / allowTimeChangeToggle.Width;
        // Shared by the text field, which writes it, and the Open key, which reads it when
        // pressed. It isn't stored, so it is empty again whenever these rows are rebuilt.
        var userId = "";
        var coinAmount = Set("Coins", "rewards/Coin", cheats.ChangeCoinAmount, DBKeys.CoinsStorage, hasErrorToast: true);
        var buildHammer = Set("Stars", "rewards/Star", cheats.ChangeBuildHammerAmount, DBKeys.BuildStorage, hasErrorToast: true);
        var piggyStorageAmount =
            Set("Piggy bank", "shop/PiggyFull", cheats.ChangePiggyStorageAmount, DBKeys.PiggyBankStorage, hasErrorToast: true);
        var levelWinStreakInputField = Set("Win streak", "shop/StreakFlame", cheats.AddWinStreak, DBKeys.levelWinStreakCount);
        var dailyRewardStep = Set("Daily reward day", "rewards/GiftBox", cheats.SetDailyReward, DBKeys.dailyRewardIndexNew);
        var userIDForOnlineProfileField = bench.Text("Profile", () => userId, typed => userId = typed, 176);
        return
        [
            coinAmount,
            buildHammer,
            piggyStorageAmount,
            Set("Level", "ui/Map", cheats.ChangeHighestLevel, DBKeys.Level),
            levelWinStreakInputField,
            dailyRewardStep,
            bench.Strip("ui/Stopwatch", "Allow time change", holder),
            bench.Strip("people/Avatar1", "Profile", userIDForOnlineProfileField,
                bench.Key("Open", icon: null, () => cheats.OpenUserProfile(userId), width: 84)),
            bench.Section("Open at once"),
            bench.Keys(
                Open("Sale", "shop/SideSale", cheats.OpenSpecialOfferPanel), Open("Bonus", "ui/Calendar", cheats.OpenRewardBonusPanel),
                Open("Backpack", "rewards/Backpack", cheats.OpenBoosterBackpack), Open("Inbox", "ui/Inbox", cheats.OpenInboxPanel),
                Open("Rate us", "shell/RateStar", cheats.OpneRateUsNew)),
        ];

        // The stored number is read once, when the row is built, and only fills the entry. A cheat
        // may clamp what was typed, so the status line, not the entry, tells the number that was
        // set.
        Row Set(string name, string icon, Func<int, string?> run, string key, bool hasErrorToast = false) =>
            FieldRow(new(name, icon, "Set", run), db.GetIntData(key), hasErrorToast);

        // The cheat panel closes before the action runs, so the opened panel isn't covered by it.
        BenchButton Open(string name, string icon, Action open) => bench.PictureKey(name, icon, height: 84, Opening(open));
    }

    /// <summary>
    /// The testers' fields come without a current number, so their entries start at 1. The clearing
    /// cheats are laid out four to a row: ten of them give rows of 4, 4 and 2.
    /// </summary>
    private IEnumerable<Node> EventRows() =>
    [
        .. tools.App.Sockets.TesterFields.All.Select(field => FieldRow(field)),
        bench.Section(TesterAction.Clearing),
        .. FeatureCheats().Where(cheat => cheat.Action.Group == TesterAction.Clearing).Chunk(4).Select(row => bench.Keys(
            row.Select(cheat =>
                bench.PictureKey(cheat.Action.Name, cheat.Action.Icon ?? "editor/IconDelete", height: 92, Applying(cheat))))),
        bench.Section("Tests"),
        bench.Keys(
            Test("Advert is due", "shop/WatchAd", cheats.Add10MinInAdTimer),
            Test("Advert inspector", "editor/IconSearch", cheats.OpenAdInspector),
            Test("Test error", "editor/IconFault", cheats.ThrowException)),
        bench.Keys(
            Test("Database paths", "editor/IconFolder", cheats.PrintDataBasePath),
            Test("Empty scene", "editor/IconFit", cheats._Test_LoadEmptyScene),
            Test("Free memory", "editor/IconDelete", cheats._Test_UnloadResource)),
    ];

    /// <summary>
    /// The name is also what the status line shows. A test that writes nothing to the save is
    /// reported as leaving it as it was, which is no failure.
    /// </summary>
    private BenchButton Test(string name, string icon, Action run) => bench.PictureKey(name, icon, height: 120, Doing(name, run));

    private IEnumerable<Node> MoreRows()
    {
        yield return new Match3LevelCheckPlayButton(tools.App, bench, Opening);
        // Sorted by the untranslated group name, so the order of the sections is the same in every
        // language.
        foreach (var group in FeatureCheats().GroupBy(cheat => cheat.Action.Group).OrderBy(group => group.Key, StringComparer.Ordinal))
        {
            // These cheats are already on the Events tab.
            if (group.Key == TesterAction.Clearing) continue;
            yield return bench.Section(Ui.Translate(group.Key));
            yield return bench.Grid(group.Select(cheat =>
            {
                var inside = new Row(Gap.None, bench.Say(cheat.Action.Name, 16))
                {
                    Height = Bench.Target,
                    Padding = new(12, 0),
                    MaxWidth = InnerWidth,
                };
                return bench.Pressing(new(bench, "Button", inside) { Name = cheat.GetCheatName() }, Applying(cheat));
            }));
        }
    }

    /// <summary>
    /// Only a FeatureCheat has the Action by which the tabs name, group and draw the buttons, so
    /// other kinds of cheat are left out.
    /// </summary>
    private IEnumerable<FeatureCheat> FeatureCheats() => tools.FeatureCheats.GetCheatList().OfType<FeatureCheat>();

    /// <summary>
    /// Runs inside Doing, so an error in either step skips the rest: the panel stays open and its
    /// status line names the cheat that failed.
    /// </summary>
    private Action Applying(FeatureCheat cheat) => Doing(cheat.GetCheatName(), () =>
    {
        // Must come first, because it sets up the arguments that ApplyCheat works with.
        cheat.Prepare();
        cheat.ApplyCheat();
        // Closes this panel, so that the tester sees what the cheat has opened.
        var hasOpenedPanel = Ui.Panels is [.., var front] && front != this;
        // A cheat of the Screens group closes the panel even if no other panel is in front. After
        // other cheats it stays open unless something now covers it, so that the status line can
        // be read. If no panel is left, the list pattern doesn't match and counts as nothing
        // opened.
        if (cheat.Action.Group == TesterAction.Screens || hasOpenedPanel) Close();
    });
}
