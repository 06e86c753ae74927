using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A rival who wins levels, in a race or a league.</summary>
/// <param name="CompleteTimeChangeRange">The variation of the time for a level, in percent.</param>
/// <param name="ExtraGameSurfTime">The minutes between two levels.</param>
public record Vexo_CarRaceBot(BotType BotType, BotRange CompleteTimeChangeRange, BotRange ExtraGameSurfTime) : Vexo_BaseBot(BotType)
{
    public override int GetScore(int minutes) => minutes < 1 ? 0 : WinTimes().TakeWhile(time => time <= minutes).Count();

    public double GetMinutesToReach(int levels) => WinTimes().Take(levels).LastOrDefault();

    public override string Preview(int seed)
    {
        var bot = (Vexo_CarRaceBot)InitializeBot(TestData(seed));
        return $"{base.Preview(seed)}, Reach At Minutes : {bot.GetMinutesToReach(Vexo_ChefRaceController.EventTarget):0.#}";
    }

    protected override BaseBotInitializationData TestData(int seed) => new CarRaceBotInitializationData(TestPace, seed);

    /// <summary>The time of each won level, in minutes since the start. The sequence is endless, or empty without a pace.</summary>
    private IEnumerable<double> WinTimes()
    {
        if (Data is not CarRaceBotInitializationData { oneLevelCompleteTimeInMinute: > 0 and var pace }) yield break;
        var dice = NewDice;
        var time = 0.0;
        while (true)
        {
            time += CompleteTimeChangeRange.Vary(pace, dice) + ExtraGameSurfTime.Draw(dice);
            yield return time;
        }
    }
}
