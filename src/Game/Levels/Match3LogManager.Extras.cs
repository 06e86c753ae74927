using Goal = Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Levels;

// The play as one record for statistics.
public sealed partial class Match3LogManager
{
    /// <summary>Stands for moves that an advertisement paid for.</summary>
    public const int AdvertisementOffer = 100;

    /// <summary>For these, a hit that collects nothing yet is progress too.</summary>
    private static readonly Goal[] MeasuredByWork =
    [
        Goal.SimpleBox, Goal.HoneyBee, Goal.PinkJelly, Goal.ChocoKulfi, Goal.PinkFruit, Goal.BlueCup, Goal.Penguin, Goal.LeafAndTeddy,
        Goal.StraberryPie,
    ];

    /// <summary>The rung of the last offer that was taken.</summary>
    public int SpecialOfferIndex { get; set; }

    private readonly Dictionary<Match3TargetItemBaseModel, int> m_startingDurabilityScoreList = [];

    /// <summary>Notes how much there is to do, once the board is built.</summary>
    public void PrepareInitialTargetAmountList(Match3MyTargetItemManager goals)
    {
        foreach (var goal in goals.Targets.Where(goal => MeasuredByWork.Contains(goal.Type)))
            m_startingDurabilityScoreList[goal] = WorkOn(goal);
    }

    private int WorkOn(Match3TargetItemBaseModel goal) => new GoalWork(level).GetDurabilityScore(goal);
}
