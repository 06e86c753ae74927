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

    private bool hasFeasted;

    /// <summary>Enough wins in a row for the prizes of the events. Alone, he once goes on to the feast's grand prize.</summary>
    private void Binge()
    {
        for (var i = 0; i < 15 || i < 80 && !hasFeasted && !world.IsTeam && Feast?.CanCollectProgress() == true; i++)
        {
            if (i % 5 == 0) Collect();
            if (i == 0) Array.ForEach(["Frozen quest", "Chef Race", "Team quest"], name => Visit(name));
            if (world.IsTeam) TakeAQuest();
            PlayALevel(toWin: true);
            hasFeasted |= Feast is { Current: null };
        }
    }

    /// <summary>Outplays his rival in the half hour, until he has won a duel. The result waits for his next sitting.</summary>
    private void Duel()
    {
        if (device.Ledger.Paid.Exists(paid => paid.Payer == nameof(Vexo_ChefBattleEvent))) return;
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
        Visit("Booster feast");
    }
}
