using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Sends an <see cref="AdBubble"/> across the home screen from time to time, if an advertisement is ready.</summary>
public sealed class BubbleAdController(GameApp app, IReadOnlyList<RewardList> adBubbles)
{
    private const int ExtraPause = 25;

    private AdBubble? lastGeneratedbubble;
    private int count;

    /// <param name="life">The life of the home screen.</param>
    public void StartBubble(Life life)
    {
        if (!app.Game.RemoteConfiguration.IsBubbleAdAvalible || adBubbles.Count == 0) return;
        count = 0;
        Routine? timer = null;
        app.Game.Paused.Listen(() => timer?.Stop(), life);
        app.Game.Resumed.Listen(Restart, life);
        Restart();

        // The extra pause after a bubble is over when the player comes back.
        void Restart()
        {
            timer?.Stop();
            count = Math.Max(count, 0);
            timer = app.Game.Clocks.Real.Run(Count(), life);
        }
    }

    public void ShowAdBubble()
    {
        if (!app.Ui.Ads.IsReady || app.Home.Screen is not { } home || adBubbles.Count == 0)
        {
            app.Ui.Ads.LoadRewardedAd("AdBubble");
            return;
        }
        lastGeneratedbubble?.Remove();
        var reward = app.Game.DiceFor(nameof(AdBubble)).Pick(adBubbles);
        lastGeneratedbubble = home.Add(new AdBubble(app.Ui, reward, () => app.Home.IsInFront));
    }

    private IEnumerable<Wait> Count()
    {
        while (true)
        {
            if (++count >= app.Game.GameUtilities.BubbleAdTime)
            {
                count = -ExtraPause;
                ShowAdBubble();
            }
            yield return Wait.Seconds(1);
        }
    }
}
