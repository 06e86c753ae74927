using Goal = Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Levels;

// Measures how much of each goal is done.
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

    /// <summary>The step of the last out-of-moves offer that the player took.</summary>
    public int SpecialOfferIndex { get; set; }

    private readonly Dictionary<Match3TargetItemBaseModel, int> m_startingDurabilityScoreList = [];

    /// <summary>Stores how much work each goal is, once the board is built.</summary>
    public void PrepareInitialTargetAmountList(Match3MyTargetItemManager goals)
    {
        foreach (var goal in goals.Targets.Where(goal => MeasuredByWork.Contains(goal.Type)))
            m_startingDurabilityScoreList[goal] = WorkOn(goal);
    }

    private int WorkOn(Match3TargetItemBaseModel goal) => new GoalWork(level).GetDurabilityScore(goal);
}
