/*
 * Plays seven in-game days in one go and checks that each quest and each day's challenge pays
 * exactly one prize. The constructor builds a driven game with few features and rewritten figures,
 * so that one action reaches a goal. Day then frames each day: it draws the quests, runs the day's
 * actions, checks what was completed, collects the prizes and skips to the next day. The days
 * share one game and one running total, so their order matters and an early failure stops the
 * rest. The helpers at the end enter a level, put sweets on the board and win.
 */
using System.Text.RegularExpressions;
using Dornapel.Game.Board;
using Dornapel.Game.Events.DailyQuests;
using Dornapel.Game.Events.EventsPage;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Inbox;
using Dornapel.Game.Events.WeeklyMenu;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Platform.Storage;
using Dornapel.Tests.Social;
using static Dornapel.Game.Events.DailyQuests.QuestID;

namespace Dornapel.Tests.Events.DailyQuests;

/// <summary>Completes every quest and challenge of a week, with small goals. Each pays 1,000 gas bottles, unlike any other gift.</summary>
public sealed class QuestWeekTests : IDisposable
{
    /// <summary>
    /// The path contains no press of Claim: waiting prizes must be paid without one, because Day
    /// counts them straight after walking it.
    /// </summary>
    private const string Inbox = "press Events; press Inbox; press Rewards";

    /// <summary>At this level teams are open, and nothing new is unlocked.</summary>
    private const int Level = 23;

    /// <summary>
    /// The constructor writes this amount into the figures and OwnedPrizes divides by it, so both
    /// must use the same constant.
    /// </summary>
    private const int Pay = 1000;
    private const RewardTypes Prize = RewardTypes.GasBurst;

    private readonly Village village = new();
    private readonly DrivenGame game;
    /// <summary>
    /// Running total over all days. It grows by the day's quests plus one challenge: 4, 8, 12, 16,
    /// 20, then 21 and 22 on the two days without quests.
    /// </summary>
    private int expectedPrizes;

    /// <summary>
    /// Looked up at each use, since some days end by killing the game and a kept reference would
    /// belong to the earlier run.
    /// </summary>
    private Vexo_WeeklyMenuManager Menu => game.App.Find<WeeklyMenuFeature>()!.Menu!;

    private MyCandyLevelMaster Play => game.App.Scene.Play!;

    /// <summary>
    /// Whole prizes only: 4,000 gas bottles give 4, and a remainder below 1,000 is dropped by the
    /// integer division.
    /// </summary>
    private int OwnedPrizes => game.Game.MyDB.GetRewardData(Prize) / Pay;

    public QuestWeekTests()
    {
        game = new()
        {
            Level = Level,
            CloudHost = village.Cloud,
            // All features except the other events and the daily gifts.
            Features = () => Dornapel.Game.Features.All().Where(feature =>
                feature is EventsFeature or EventsPageFeature or InboxFeature or DailyQuestsFeature or WeeklyMenuFeature
                || !feature.GetType().FullName!.Contains(".Events.") && !feature.GetType().Name.StartsWith("Daily")),
            Player = player => player.Rewards.Grant([new(RewardTypes.Star, 3), new(RewardTypes.Coin, 2000)]),
        };
        // Both files are changed as text before the game is first driven. A goal such as
        // "requiredAmount": 25 becomes 1, and a rewards object becomes { "GasBurst": 1000 }. The
        // second pattern stops at the first closing brace and doesn't cross line ends, so it only
        // finds rewards objects written on one line with nothing nested in them.
        foreach (var file in (string[])[DailyQuestsData.File, WeeklyMenuFigures.File])
        {
            var text = TestFigures.Read(file)!;
            text = Regex.Replace(text, """(requiredAmount|targetCount)": \d+""", """$1": 1""");
            game.Data[file] = Regex.Replace(text, """([Rr]ewards)": \{.*?\}""", $$"""$1": { "{{Prize}}": {{Pay}} }""");
        }
    }

    [Fact]
    public void Every_quest_and_every_challenge_can_be_completed_and_pays_once()
    {
        game.Drive("home");
        Day([usePowerGlove, useTapBreaker, useFlyingWhisk], () =>
        {
            // One of each booster is granted: the whisk is chosen before the level starts, the
            // other two are used on the board.
            game.Game.Rewards.Grant([new(RewardTypes.PowerGlove, 1), new(RewardTypes.TapBreaker, 1), new(RewardTypes.FlyingWhisk, 1)]);
            Enter("press FlyingWhisk;");
            foreach (var booster in (string[])["TapBreaker", "PowerGlove"])
            {
                // The board must be at rest before a square is picked, because the first booster
                // changes it and Pair reads it afresh.
                game.WaitUntil(() => Play.Level.IsSettled, 30);
                var place = Pair()[0];
                game.Drive($"press {booster}; tap {place.SquareCol},{place.SquareRow}; wait 3");
            }
            CreateForChallenge(DropItemType.Propeller);
            WinAtOnce();
        });
        Day([completeLevels, completeLevelsWithoutFail, stayActive], () =>
        {
            // The number of wins comes from StreakLength in the code, which the goals of 1 written
            // into the data don't replace.
            for (var wins = 0; wins < Zid3_DailyQuest.StreakLength; wins++)
            {
                game.Drive("home");
                Enter();
                WinAtOnce();
            }
        });
        Day([collectRedCubes, collectBlueCubes, spendCoin], () =>
        {
            Enter();
            CreateForChallenge(DropItemType.Bomb);
            // Play on is reached through a lost level, so the loss comes before the win. It spends
            // coins for the spendCoin quest, out of those granted in the constructor.
            game.Drive("lose; press Play on; wait 2");
            game.Drive("win");
        });
        Day([collectYellowCubes, collectGreenCubes, completeAreaTask], () =>
        {
            game.Drive("press Decorate");
            // The button carries the name of the task, so the name is read from the first active
            // task instead of being written here.
            game.Drive($"press {game.App.Find<RoomsFeature>()!.Areas.TaskManager.ActiveTasks[0].TaskName}; press Skip; home");
            Enter();
            game.Drive("win");
        });
        Day([sentHelp, requestHelp, watchAdTask], () =>
        {
            game.Drive("press Free coins; press Collect; press Double; wait 6; press Close; home");
            game.Drive("press Settings; press SignIn; press Sign in; press OK; home");
            // Ann is a second player on the same cloud. She owns the team and asks for lives, so
            // that our player has a request to answer with Help.
            var ann = village.Enter("Ann", 30);
            var team = village.CreateTeam(ann);
            var joining = game.Social.TeamMembership.LeaveTeam_JoinNewIfProvided(team);
            // The join is a running task. The player has to be in the team before Ann's message is
            // sent and the team page is opened.
            game.WaitUntil(() => joining.IsCompleted);
            const string fiveLives = "0/5/";
            var chatOfAnn = new TeamChat(ann, ann.Game.Figures.Read<TeamChatData>()!);
            village.Await(chatOfAnn.SendMessage(MessageType.RequestingHeartType, fiveLives));
            game.Drive("press Team; press Ask for lives; press Help; wait 1; home");
            Enter();
            CreateForChallenge(DropItemType.MultiColorBooster);
            WinAtOnce();
        });
        Day([], () =>
        {
            Enter();
            WinAtOnce();
        });
        Day([], () =>
        {
            Enter();
            CombineTwoBombs();
            WinAtOnce();
        });

        var usage = game.App.Analytics.Usage.globalAnalyticsData;
        // All three quests were completed on five of the seven days. The eighth day has just begun.
        const int QuestsDone = 5 * 3;
        Assert.Equal(QuestsDone, usage.DailyQuest_LevelAnalyticsData.Count);
        // Single requires one summed entry for the reward: 15 quests at 1,000 make 15,000. The
        // seven challenge prizes are paid in the same reward but aren't part of this sum.
        Assert.Equal(QuestsDone * Pay, Assert.Single(usage.DailyQuest_Rewards_Collected).Amount);
        Assert.Equal([("Start_Count", 8), ("End_Count", 5)], usage.DailyQuest_CountData.Select(one => (one.Event_Name, one.Event_Count)));
    }

    /// <summary>
    /// The game goes first, because it uses the cloud that the village owns.
    /// </summary>
    public void Dispose()
    {
        game.Dispose();
        village.Dispose();
    }

    /// <summary>
    /// Plays a day on which the player completes these quests and the weekday's challenge. On even days, the game is then killed and the
    /// rewards are claimed in the inbox; on odd days, each is claimed on its own screen.
    /// </summary>
    private void Day(QuestID[] toComplete, Action play)
    {
        // A day without quests to complete gets three that no level completes.
        var quests = DailyQuestTests.Draw(game, toComplete.Length > 0 ? toComplete : [sentHelp, requestHelp, watchAdTask]);
        play();
        Assert.True(Menu.GetCurrentActiveEventUISetData()!.progress > 0, $"The challenge of {game.Now.DayOfWeek} is not met.");
        // Compares in the drawn order and also rejects extra completions. For a day without
        // quests, the list of completed ones must be empty.
        Assert.Equal(toComplete, quests.Where(quest => quest.taskStatus == QuestStatus.Completed).Select(quest => quest.taskInfo.TaskId));

        // On an odd day, the claiming steps are repeated once per quest. Without quests only
        // "home" is left, and the challenge's prize has to arrive on the way there.
        if (game.Now.Day % 2 == 0) game.Kill().Drive($"home; {Inbox}; home");
        else game.Drive("home").Drive(string.Concat(toComplete.Select(_ => "press Events; press Quests; press Claim; home; ")) + "home");

        // Each completed quest pays one prize, and so does the day's challenge.
        expectedPrizes += toComplete.Length + 1;
        Assert.Equal(expectedPrizes, OwnedPrizes);

        // With the prizes paid, none of the three pages may still offer a Claim. The total is
        // compared again after the change of day, which would show a prize paid twice.
        foreach (var path in (string[])[Inbox, "press Events; press Quests", "press Weekly menu"])
            game.Drive(path).Expect(look => !look.Texts.Contains("Claim")).Drive("home");
        game.Drive("skip 1d; wait 2; home");
        Assert.Equal(expectedPrizes, OwnedPrizes);
    }

    /// <summary>
    /// Enters a level from the home screen and returns when the board can be played. Choices are
    /// steps taken before Play and must end with a semicolon: "press FlyingWhisk;" gives "press
    /// Level; press FlyingWhisk; press Play".
    /// </summary>
    private void Enter(string choices = "")
    {
        // A win raises the level, so it is set back each time; otherwise later days could unlock
        // something new.
        game.Game.SPrefs.SetInt(DBKeys.Level, Level);
        game.Drive($"press Level; {choices} press Play")
            .WaitUntil(() => game.App.Scene.Play is { State.Step: PlayStep.Playing, Level.IsSettled: true }, 30);
    }

    /// <summary>
    /// Puts one sweet of the kind that the day's challenge needs on a plain square, once the board
    /// is at rest.
    /// </summary>
    private void CreateForChallenge(DropItemType sweet)
    {
        game.WaitUntil(() => Play.Level.IsSettled, 30);
        Play.Level.PowerUpPlaces.CreatePowerUpAt(Pair()[0], sweet);
    }

    /// <summary>
    /// Swaps two neighbouring bombs with each other. It doesn't wait for the board to settle, so it
    /// has to follow Enter, which does.
    /// </summary>
    private void CombineTwoBombs()
    {
        var pair = Pair();
        foreach (var place in pair) Play.Level.PowerUpPlaces.CreatePowerUpAt(place, DropItemType.Bomb);
        game.Drive($"wait 1; tap {pair[0].SquareCol},{pair[0].SquareRow}-{pair[1].SquareCol},{pair[1].SquareRow}; wait 3");
    }

    /// <summary>Two plain sweets side by side.</summary>
    private MyBoardItemSquarePosition[] Pair()
    {
        // Asks for as many places as a board of 9 by 9 squares can have, so that no neighbour is
        // left out for lack of room in the list.
        const int AllSquares = 9 * 9;
        var free = Play.Level.PowerUpPlaces.GetPowerUpPosWithRules(AllSquares);
        // Each free place is tried as the left one, and its right neighbour must be free too. The
        // pair keeps the order of the free list, so its first place isn't necessarily the left
        // one. First throws if the board has no such pair.
        return free
            .Select(left => free.Where(place => place == left || place == left + MyBoardItemSquarePosition.Right).ToArray())
            .First(pair => pair.Length == 2);
    }

    /// <summary>
    /// Wins without playing: each goal is credited with its full amount, then the game runs on
    /// until the level counts as won.
    /// </summary>
    private void WinAtOnce()
    {
        Play.Moves.SetMoveLimit(1);
        foreach (var goal in Play.Goals.Targets) Play.Goals.AddToTargetItem(goal.Type, goal.Amount);
        game.WaitUntil(() => Play.State.Step == PlayStep.Won, 60);
    }
}
