using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A rival who wins levels, in a race or a league.</summary>
/// <param name="CompleteTimeChangeRange">The variation of the time for a level, in percent.</param>
/// <param name="ExtraGameSurfTime">The minutes between two levels.</param>
public record Vexo_CarRaceBot(BotType BotType, BotRange CompleteTimeChangeRange, BotRange ExtraGameSurfTime) : Vexo_BaseBot(BotType)
{
    public override int GetScore(int minutes) => minutes < 1 ? 0 : Arrivals().TakeWhile(time => time <= minutes).Count();

    public double GetMinutesToReach(int levels) => Arrivals().Take(levels).LastOrDefault();

    public override string Preview(int seed) => $"{base.Preview(seed)}, Reach At Minutes : "
        + $"{((Vexo_CarRaceBot)InitializeBot(TestData(seed))).GetMinutesToReach(Vexo_ChefRaceController.EventTarget):0.#}";

    protected override BaseBotInitializationData TestData(int seed) => new CarRaceBotInitializationData(TestPace, seed);

    private IEnumerable<double> Arrivals()
    {
        if (Data is not CarRaceBotInitializationData { oneLevelCompleteTimeInMinute: > 0 and var pace }) yield break;
        var dice = NewDice;
        var time = 0.0;
        while (true) yield return time += CompleteTimeChangeRange.Vary(pace, dice) + ExtraGameSurfTime.Draw(dice);
    }
}
