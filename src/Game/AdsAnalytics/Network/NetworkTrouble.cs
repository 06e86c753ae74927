namespace Dornapel.Game.AdsAnalytics;

/// <summary>The faults that a tester can switch on in the <see cref="BakeryAdNetwork"/>.</summary>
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
