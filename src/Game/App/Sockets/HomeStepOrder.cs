namespace Dornapel.Game.App;

/// <summary>The order of the steps when the player comes home. The effects of the level just played come first.</summary>
public static class HomeStepOrder
{
    /// <summary>
    /// A contest that the player has won. The event's <see cref="Result"/> step must not be due at the same time, because this step already
    /// shows the result.
    /// </summary>
    public const int Won = 50;

    public const int Progress = 100;
    public const int Result = 200;
    public const int Gift = 300;

    /// <summary>The question about the language. It comes before the lesson that ends a new player's first homecoming.</summary>
    public const int Language = 390;

    /// <summary>A lesson, after which no other step is played.</summary>
    public const int Lesson = 400;

    /// <summary>From here on, steps are extra: only one of them is played, and only if the homecoming has few panels.</summary>
    public const int News = 500;
    public const int Offer = 600;
    public const int Request = 700;

    /// <summary>
    /// Reminders that are due often and have a button of their own. If they came earlier, they would crowd out other extra steps.
    /// </summary>
    public const int Reminder = 800;
}
