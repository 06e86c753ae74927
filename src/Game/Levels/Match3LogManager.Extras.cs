using Goal = Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Levels;

public sealed partial class Match3LogManager
{
    /// <summary>The <see cref="SpecialOfferIndex"/> of moves that an advertisement paid for.</summary>
    public const int AdvertisementOffer = 100;

    /// <summary>The goals for which a hit counts as progress even if it collects nothing yet.</summary>
    private static readonly Goal[] MeasuredByWork =
    [
        Goal.SimpleBox, Goal.HoneyBee, Goal.PinkJelly, Goal.ChocoKulfi, Goal.PinkFruit, Goal.BlueCup, Goal.Penguin, Goal.LeafAndTeddy,
        Goal.StraberryPie,
    ];

    /// <summary>The number of the last out-of-moves offer that the player took.</summary>
    public int SpecialOfferIndex { get; set; }

    private readonly Dictionary<Match3TargetItemBaseModel, int> m_startingDurabilityScoreList = [];

    /// <summary>
    /// Stores the work that each goal in <see cref="MeasuredByWork"/> takes at the start. Its progress is measured against this work.
    /// </summary>
    public void PrepareInitialTargetAmountList(Match3MyTargetItemManager goals)
    {
        foreach (var goal in goals.Targets.Where(goal => MeasuredByWork.Contains(goal.Type)))
            m_startingDurabilityScoreList[goal] = WorkLeftFor(goal);
    }

    private int WorkLeftFor(Match3TargetItemBaseModel goal) => new GoalWork(level).GetDurabilityScore(goal);
}
