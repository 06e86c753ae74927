namespace Dornapel.Game.AdsAnalytics;

/// <summary>The faults that a tester can give the bakery's network.</summary>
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
