using Dornapel.Game.Events.Competitive;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Season;
using Dornapel.Game.Events.Team;

namespace Dornapel.Tests.Year;

// What it takes to win the events' prizes.
internal sealed partial class Player
{
    private Vexo_BoosterFeastEvent? Feast => App.Find<BoosterFeastFeature>()?.Feast;

    private Vexo_TeamQuestEvent? Quest => App.Find<TeamQuestFeature>()?.Quest;

    private bool HasLevelsLeft => App.Game.MyDB.CurrentLevel <= App.Levels.GetMaxLevelCount();

    private bool hasFeasted;

    /// <summary>A year has only so many levels: those that a rare prize takes are played for it once, at the first chance.</summary>
    private void GoForPrizes()
    {
        if (!HasLevelsLeft) return;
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
        if (dice.Next(25) == 0) Binge();
    }

    private int TimesPaidBy<T>() => device.Ledger.Paid.Count(paid => paid.Payer == typeof(T).Name);

    /// <summary>Enough wins in a row for the prizes of the other events.</summary>
    private void Binge()
    {
        for (var i = 0; i < 15 && HasLevelsLeft; i++)
        {
            if (i % 5 == 0) Collect();
            if (i == 0) Array.ForEach(["Frozen quest", "Chef Race"], name => Visit(name));
            if (world.IsTeam) TakeAQuest();
            PlayALevel(toWin: true);
        }
    }

    /// <summary>Outplays his rival in the half hour. The result waits for his next sitting.</summary>
    private void Duel()
    {
        if (App.Find<EventsFeature>()?.Events?.GetEvent<Vexo_ChefBattleEvent>() is not { IsOffered: true } || !Try("Chef Battle")) return;
        for (var i = 0; i < 2; i++)
        {
            Do("wait 2");
            TryAlike("Start");
        }
        Do("wait 6; home");
        for (var i = 0; i < 13; i++) PlayALevel(toWin: true);
    }

    /// <summary>Collects for a quest that is done, and takes the next that he can.</summary>
    private void TakeAQuest()
    {
        if (Quest is { HasClaimAvailable: true }) Visit("Team quest");
        if (Quest is not { IsOffered: true, Obstacle: TeamObstacle.None } quest || quest.GetActiveTask() is not null) return;
        var next = quest.teamQuestData.TeamSingleQuestDatas.ToList().FindIndex(quest.CanChoose);
        if (next >= 0 && Try("Team quest")) Do($"wait 2; try Quest {next + 1}; wait 1; try Choose; wait 1; home");
    }

    /// <summary>A shortcut takes the place of the homecoming, so a filled step of the feast waits on its page.</summary>
    private void ComeBackByAShortcut()
    {
        device.Stop(kills: false);
        device.Shortcut = "shop";
        Do("wait 4; home");
        Do("try Booster feast; wait 1; try Chest 1; wait 1; home");
    }
}
