namespace Dornapel.Game.App;

/// <summary>What the player is shown first on coming home: what the last level brought. What can wait comes last.</summary>
public static class HomeStepOrder
{
    /// <summary>
    /// A contest that was won. Its step of <see cref="Result"/> is then not due: one that no longer is at its turn ends the run.
    /// </summary>
    public const int Won = 50;

    public const int Progress = 100;
    public const int Result = 200;
    public const int Gift = 300;

    /// <summary>The question about the language: a new player's first homecoming ends with a lesson.</summary>
    public const int Language = 390;

    /// <summary>Nothing comes after a lesson.</summary>
    public const int Lesson = 400;

    /// <summary>From here on the player is owed nothing: only one of these steps is played, and only in a quiet homecoming.</summary>
    public const int News = 500;
    public const int Offer = 600;
    public const int Request = 700;

    /// <summary>What is due again and again and has a button of its own. Any earlier, it would leave no turn to the rest.</summary>
    public const int Reminder = 800;
}
