using Dornapel.Game.Foundation;

namespace Dornapel.Game.Social.Friends;

/// <summary>The figures of friends and of the global chat.</summary>
/// <param name="HeartRequestRestTimeInMinutes">The wait before the player can ask friends for a life again.</param>
/// <param name="LivesRequestRestTimeInMinutes">The same wait in the global chat.</param>
/// <param name="MaxGlobalMessages">At least 200, because a server keeps that many for a day.</param>
public sealed record GameFriendsManagerData(
    double HeartRequestRestTimeInMinutes, int LivesRequestRestTimeInMinutes, int MaxGlobalMessages,
    int PlaymatesFriendsDataShowLimit, int MaxfriendRequestCount, int MaxSuggestedPlayersCount) : IFigures
{
    private const int MinutesPerWeek = 7 * 24 * 60;

    public static string File => "friends.json";

    public IEnumerable<string> Faults() =>
    [
        .. Check.Within(HeartRequestRestTimeInMinutes, 0, MinutesPerWeek, "heartRequestRestTimeInMinutes"),
        .. Check.Within(LivesRequestRestTimeInMinutes, 0, MinutesPerWeek, "livesRequestRestTimeInMinutes"),
        .. Check.AtLeast(MaxGlobalMessages, 200, "maxGlobalMessages"),
        .. Check.AtLeast(PlaymatesFriendsDataShowLimit, 1, "playmatesFriendsDataShowLimit"),
        .. Check.AtLeast(MaxfriendRequestCount, 1, "maxfriendRequestCount"),
        .. Check.AtLeast(MaxSuggestedPlayersCount, 0, "maxSuggestedPlayersCount"),
    ];
}
