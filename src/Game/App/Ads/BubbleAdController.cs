using Dornapel.Game.Foundation;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Sends an <see cref="AdBubble"/> across the home screen from time to time, if an advertisement is ready.</summary>
public sealed class BubbleAdController(GameApp app, IReadOnlyList<RewardList> adBubbles)
{
    /// <summary>The seconds that are added to the usual pause after each bubble.</summary>
    private const int ExtraPause = 25;

    private AdBubble? lastGeneratedbubble;

    /// <summary>The seconds of the usual pause that have passed. Negative during the extra pause.</summary>
    private int secondsCounted;

    /// <param name="life">The life of the home screen.</param>
    public void StartBubble(Life life)
    {
        if (!app.Game.RemoteConfiguration.IsBubbleAdAvalible || adBubbles.Count == 0) return;
        secondsCounted = 0;
        Routine? timer = null;
        app.Game.Paused.Listen(() => timer?.Stop(), life);
        app.Game.Resumed.Listen(Restart, life);
        Restart();

        // When the player comes back to the game, the extra pause is over.
        void Restart()
        {
            timer?.Stop();
            secondsCounted = Math.Max(secondsCounted, 0);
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
            secondsCounted++;
            if (secondsCounted >= app.Game.GameUtilities.BubbleAdTime)
            {
                secondsCounted = -ExtraPause;
                ShowAdBubble();
            }
            yield return Wait.Seconds(1);
        }
    }
}
