namespace Dornapel.Game.AdsAnalytics;

/// <summary>What a tester can make the bakery's network do wrong.</summary>
public enum NetworkTrouble
{
    None,
    Slow,
    Empty,
    NeverAnswers,
    NeverOpens,
    AnswersTwice,
    FailsToShow,
    FailsAfterOpening,
}
