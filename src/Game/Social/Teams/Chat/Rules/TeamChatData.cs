using Dornapel.Game.Foundation;

namespace Dornapel.Game.Social.Teams;

/// <param name="AskRestHours">The hours between two requests for lives.</param>
/// <param name="MaxWaitingLives">Players with more lives than this in their inbox can't ask for any.</param>
/// <param name="HelpCoins">The coins that a helper gets.</param>
/// <param name="GiftCoins">The maximum that a teammate's gift pays, unless the season pass sets another.</param>
public sealed record TeamChatData(double AskRestHours, int LivesPerRequest, int MaxWaitingLives, int HelpCoins, int GiftCoins) : IFigures
{
    public static string File => "team-chat.json";

    public IEnumerable<string> Faults() =>
    [
        .. Check.Within(AskRestHours, 0, 24, "askRestHours"), .. Check.Within(LivesPerRequest, 1, 20, "livesPerRequest"),
        .. Check.AtLeast(MaxWaitingLives, 0, "maxWaitingLives"), .. Check.AtLeast(HelpCoins, 1, "helpCoins"),
        .. Check.AtLeast(GiftCoins, 1, "giftCoins"),
    ];
}
