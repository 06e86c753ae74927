using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A league of 15 to 19 chefs, with a star for every won level. The best are paid when the period ends.</summary>
public sealed class Vexo_ChefLeagueController(Vexo_EventsStarterController events, Vexo_BotHandler bots, ChefLeagueData data)
    : StoredContest<KeyLeagueUser>(events, bots, EventKeys.ChefLeague, DBKeys.StarLeagueDataKey, DBKeys.StarLeagueScore)
{
    public override int MinUserScoreForReward => 5;

    public override int ListenerOrder => LevelListenerOrder.ChefLeague;

    public override EventsNames? GetMyName() => EventsNames.SantasLeague;

    /// <summary>Stars that the player has won before joining count as wins.</summary>
    public override int WinsNeeded => Math.Max(0, base.WinsNeeded - Score);

    public override RewardList RewardsOf(int place) => data.RewardData.ElementAtOrDefault(place - 1) ?? [];

    /// <summary>Counts stars even before the player joins. Joining adds these stars to the league.</summary>
    public override void OnLevelWin(LevelOutcome outcome)
    {
        AddScore(1);
        if (!IsWaitingForLevels) LastAddedProgress++;
    }

    protected override EventUserClass<KeyLeagueUser> GenerateNewData()
    {
        var contestants = Bots.Dice.Next(15, 20);
        // One of the contestants is the player, who needs no pace.
        var paces = Bots.GetBotTimers(contestants, minimum: 180, maximum: 240).Skip(1);
        // Each rival starts with 2 to 5 stars.
        return new()
        {
            eventGrpUsers =
                [.. paces.Select(pace => Bots.GenerateBotData(new KeyLeagueUser(), InTime(pace), reachScore: Bots.Dice.Next(2, 6)))],
        };
    }

    /// <summary>Accepts stored leagues that are smaller than new ones.</summary>
    protected override bool IsComplete(int rowCount) => rowCount >= 5;

    protected override void UpdateBotScore(KeyLeagueUser bot, long startDate, int levels) =>
        bot.ReachScore = Math.Max(bot.ReachScore, bot.StartScore + levels);
}
