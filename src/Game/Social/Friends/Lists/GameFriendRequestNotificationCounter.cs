using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Friends;

/// <summary>Badges that count by themselves what waits for the player among his friends.</summary>
public static class GameFriendRequestNotificationCounter
{
    extension(Playmates playmates)
    {
        /// <summary>The requests that wait for his answer.</summary>
        public Badge RequestsBadge() => playmates.Pulsing(() => playmates.Manager.GetRequestToRespondCount);

        /// <summary>Those, and the messages that he has not seen.</summary>
        public Badge NewsBadge(float size = 56) =>
            playmates.Pulsing(() => playmates.Manager.GetRequestToRespondCount + playmates.Manager.Chats.NewMessagesCount, size);

        public Badge Pulsing(Func<int> count, float size = 56)
        {
            var badge = new Badge(playmates.Ui, size) { Count = count(), Clock = playmates.Ui.Stage.Clocks.Real };
            foreach (var news in new[] { playmates.Manager.onGameFriendsDataChanged, playmates.Manager.Chats.onGameFriendshipDataChanged })
                news.Listen(() => badge.Count = count(), badge.Life);
            badge.Begin().Wait(1.6).Then(() =>
            {
                if (badge.IsVisible) badge.DoClickAnimation();
            }).Loop();
            return badge;
        }
    }
}
