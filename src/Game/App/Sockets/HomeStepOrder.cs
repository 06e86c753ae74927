namespace Dornapel.Game.App;

/// <summary>What the player is shown first on coming home: what the last level brought. What wants something comes last.</summary>
public static class HomeStepOrder
{
    public const int Language = 0;
    public const int Progress = 100;
    public const int Result = 200;
    public const int Gift = 300;
    public const int Lesson = 400;
    public const int News = 500;

    /// <summary>Of all steps from here on, which want something of the player, only one is played in a homecoming.</summary>
    public const int Offer = 600;
    public const int Request = 700;
}
