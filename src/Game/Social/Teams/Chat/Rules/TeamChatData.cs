using Dornapel.Game.Foundation;

namespace Dornapel.Game.Social.Teams;

/// <param name="MostWaitingLives">Who has more than these in his inbox can't ask.</param>
/// <param name="HelpCoins">What a helper gets.</param>
/// <param name="GiftCoins">The most that a team mate's gift pays, unless the season pass says otherwise.</param>
public sealed record TeamChatData(double AskRestHours, int LivesPerRequest, int MostWaitingLives, int HelpCoins, int GiftCoins) : IFigures
{
    public static string File => "team-chat.json";

    public IEnumerable<string> Faults() =>
    [
        .. Check.Within(AskRestHours, 0, 24, "askRestHours"), .. Check.Within(LivesPerRequest, 1, 20, "livesPerRequest"),
        .. Check.AtLeast(MostWaitingLives, 0, "mostWaitingLives"), .. Check.AtLeast(HelpCoins, 1, "helpCoins"),
        .. Check.AtLeast(GiftCoins, 1, "giftCoins"),
    ];
}
