namespace Dornapel.Tests.Year;

/// <summary>
/// Ways to the places that the monkey seldom finds by itself, as titles of controls to press. The first title must be complete. For the
/// others a part is enough, and missing controls are skipped.
/// </summary>
internal static class Outings
{
    /// <summary>The beginning of the names that <see cref="World.Fill"/> gives to team members.</summary>
    private const string FillerMember = "Cook m";

    public static readonly string[] Alone =
    [
        "Secret box; Play free; Cloche 1; Cloche 2; Cloche 1; Cloche 2; Cloche 1; Cloche 2",
        "Booster feast; Claim",
        "Chef Battle; Start",
        "Frozen quest",
        "Events; Daily Quests",
        "Events; Inbox",
        "Events; Calendar",
        "Areas",
        "Settings; Social; Follow",
        "Settings; Social; MoreApps",
    ];

    public static readonly string[] Together =
    [
        "Team; My team; Edit the team; Change",
        "Team; My team; Clear chat",
        "Team; Global chat; Got it!; Help; Ask for lives",
        $"Team league; My team; {FillerMember}",
        "Team; My team; Add teammate",
        "Team quest; Quest 1; Choose",
        "Leaderboard",
        "Profile; Friends; Chat with Keen; Chat with Casual; Chat with Curious; Help; Ask for lives",
        "Profile; Friends; Friend requests; Accept",
    ];
}
