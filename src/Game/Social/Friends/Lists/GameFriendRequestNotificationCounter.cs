using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Friends;

/// <summary>Badges that show the number of friend requests and messages, and update themselves.</summary>
public static class GameFriendRequestNotificationCounter
{
    extension(Playmates playmates)
    {
        /// <summary>Counts the requests that wait for the player's answer.</summary>
        public Badge RequestsBadge() => playmates.Pulsing(() => playmates.Manager.GetRequestToRespondCount);

        /// <summary>Counts the requests that wait for the player's answer, and the messages that the player hasn't seen.</summary>
        public Badge NewsBadge(float size = 56) =>
            playmates.Pulsing(() => playmates.Manager.GetRequestToRespondCount + playmates.Manager.Chats.NewMessagesCount, size);

        public Badge Pulsing(Func<int> count, float size = 56)
        {
            var badge = new Badge(playmates.Ui, size) { Count = count(), Clock = playmates.Ui.Stage.Clocks.Real };
            playmates.Manager.onGameFriendsDataChanged.Listen(Update, badge.Life);
            playmates.Manager.Chats.onGameFriendshipDataChanged.Listen(Update, badge.Life);
            badge.Begin().Wait(1.6).Then(() =>
            {
                if (badge.IsVisible) badge.DoClickAnimation();
            }).Loop();
            return badge;

            void Update() => badge.Count = count();
        }
    }
}
