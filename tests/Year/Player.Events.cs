using Dornapel.Game.Events.Competitive;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Season;
using Dornapel.Game.Events.Team;

namespace Dornapel.Tests.Year;

// The steps that win the events' prizes.
internal sealed partial class Player
{
    private Vexo_BoosterFeastEvent? Feast => App.Find<BoosterFeastFeature>()?.Feast;

    private Vexo_TeamQuestEvent? Quest => App.Find<TeamQuestFeature>()?.Quest;

    private IReadOnlyList<Vexo_MyEventsInitializer> Events => App.Find<EventsFeature>()?.Events?.Shown ?? [];

    private bool HasLevelsLeft => App.Game.MyDB.CurrentLevel <= App.Levels.GetMaxLevelCount();

    private bool hasFeasted;

    /// <summary>Plays for rare prizes, but seldom, because the levels have to last for a year.</summary>
    private void PlayForPrizes()
    {
        JoinContestsLate();
        if (!HasLevelsLeft)
        {
            if (dice.Next(3) == 0) VisitEventsWithoutLevels();
            return;
        }

        if (!world.IsTeam && !hasFeasted)
        {
            for (var i = 0; i < 80 && HasLevelsLeft && Feast?.CanCollectProgress() == true; i++) PlayALevel(toWin: true);
            hasFeasted = Feast is { Current: null };
        }

        if (TimesPaidBy<Vexo_ChefBattleEvent>() == 0) Duel();
        for (var i = 0; i < 15 && TimesPaidBy<Vexo_TeamQuestEvent>() < 2 && Quest?.GetActiveTask() is not null; i++)
        {
            PlayALevel(toWin: true);
            TakeAQuest();
        }

        if (dice.Next(25) == 0) WinManyLevels();
    }

    /// <summary>Joins each contest in its last hour, and plays one level. A later call checks that this was not enough to win.</summary>
    private void JoinContestsLate()
    {
        foreach (var shown in Events.Where(one => one.Rules is Contest))
        {
            var contest = (Contest)shown.Rules;
            if (contest.Table is { IsTodaysData: false, Prize.Count: > 0, Player: { Rank: 1, Gain: < 3 } player })
                device.Complain($"{shown.Face.Name} is won with {player.Gain} points.");

            var isLastHour = contest.EndsAt.LeftAt(App.Game.Calendar.Now) <= TimeSpan.FromHours(1);
            var hasJoined = contest.HasDataKey;
            if (!HasLevelsLeft || hasJoined || !shown.CanEnter || !isLastHour) continue;
            Visit(shown.Face.Name);
            PlayALevel(toWin: true);
        }
    }

    /// <summary>After the last level no event may charge for something that can't be won.</summary>
    private void VisitEventsWithoutLevels()
    {
        foreach (var shown in Events.Where(one => one is { CanEnter: true, Rules.IsWaitingForLevels: true }))
        {
            var coins = Look.Coins;
            if (Visit(shown.Face.Name) && Look.Coins < coins)
                device.Complain($"{shown.Face.Name} takes coins, and there is no level left.");
        }
    }

    private int TimesPaidBy<T>() => device.Ledger.Paid.Count(paid => paid.Payer == typeof(T).Name);

    /// <summary>Wins enough levels in a row for the prizes of the other events.</summary>
    private void WinManyLevels()
    {
        for (var i = 0; i < 15 && HasLevelsLeft; i++)
        {
            if (i % 5 == 0) Collect();
            if (i == 0)
            {
                Visit("Frozen quest");
                Visit("Chef Race");
            }
            if (world.IsTeam) TakeAQuest();
            PlayALevel(toWin: true);
        }
    }

    /// <summary>Beats the rival within the half hour. The result waits for the next session.</summary>
    private void Duel()
    {
        if (App.Find<EventsFeature>()?.Events?.GetEvent<Vexo_ChefBattleEvent>() is not { IsOffered: true } || !Try("Chef Battle")) return;
        for (var attempt = 0; attempt < 2; attempt++)
        {
            Do("wait 2");
            TrySimilar("Start");
        }
        Do("wait 6; home");
        for (var i = 0; i < 13; i++) PlayALevel(toWin: true);
    }

    /// <summary>Collects the reward of a finished quest, and takes the next one available.</summary>
    private void TakeAQuest()
    {
        if (Quest is { HasClaimAvailable: true }) Visit("Team quest");
        if (Quest is not { IsOffered: true, Obstacle: TeamObstacle.None } quest || quest.GetActiveTask() is not null) return;
        var next = quest.teamQuestData.TeamSingleQuestDatas.ToList().FindIndex(quest.CanChoose);
        if (next >= 0 && Try("Team quest")) Do($"wait 2; try Quest {next + 1}; wait 1; try Choose; wait 1; home");
    }

    /// <summary>
    /// Restarts the game by a desktop shortcut. That skips the home screen's steps, so the feast's reward is collected on its page.
    /// </summary>
    private void ComeBackByAShortcut()
    {
        device.Stop(kills: false);
        device.Shortcut = "shop";
        Do("wait 4; home");
        Do("try Booster feast; wait 1; try Chest 1; wait 1; home");
    }
}
