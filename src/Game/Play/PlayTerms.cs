using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.PowerUps;

namespace Dornapel.Game.Play;

/// <summary>What a play needs to know beyond its level. As it stands it is for robots and tests.</summary>
public sealed record PlayTerms
{
    /// <summary>The level's number. Early levels end with simpler fireworks.</summary>
    public int Number { get; init; } = 10;

    /// <summary>Easy: one colour that no goal needs falls less often. Hard: rare colours come more often.</summary>
    public LevelDifficultyAdjustment Difficulty { get; init; }

    /// <summary>The designers' figures; without them the usual ones hold.</summary>
    public GameConfigManager? Settings { get; init; }

    /// <summary>What each special sweet pays at the end.</summary>
    public int CoinsPerSweet { get; init; } = 1;

    /// <summary>The board is the player's at once: no goals, no tour of the areas and no card are shown first.</summary>
    public bool SkipsIntroduction { get; init; }

    /// <summary>None: the play costs nothing and pays nothing.</summary>
    public IPlayStakes? Stakes { get; init; }

    /// <summary>Whose boosters are used up.</summary>
    public IBoosterStock Stock { get; init; } = new EndlessBoosters();

    /// <summary>The boosters that the player takes into the level.</summary>
    public Match3BoosterItemSelection Boosters { get; init; } = Match3BoosterItemSelection.Nothing;

    /// <summary>How far the winning streak is, from 0 to 3.</summary>
    public int StreakStep { get; init; }

    /// <summary>What the player has learnt. None: every lesson is new, and stays so.</summary>
    public TutorialManager? Tutorials { get; init; }

    /// <summary>What can be bought when the moves run out, the first purchase first.</summary>
    public IReadOnlyList<CandyLevelOutOfMovesOffersInfo> Offers { get; init; } = [];
}
