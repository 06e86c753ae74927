/*
 * Serves house cards through the network interface and acts out faults for testers. Load makes an
 * Ad that answers after a delay; Show then puts a banner in the margin or opens a full-screen
 * card, and notices go back through the tell callback. Trouble is read anew at each step, so a
 * switch also affects advertisements that are already loaded. Disposing of an Ad ends the life
 * that its timers and its card are tied to.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Our own network. It shows the bakery's cards in turn.</summary>
/// <param name="formats">The formats that the network serves.</param>
public sealed class BakeryAdNetwork(Ui ui, IReadOnlyList<AdType> formats) : IAdNetwork
{
    private const double LoadTime = 0.1;
    /// <summary>
    /// In seconds, like LoadTime.
    /// </summary>
    private const double SlowLoadTime = 8;

    public NetworkTrouble Trouble { get; set; }

    /// <summary>
    /// Whether the player agreed to personal advertisements. It changes nothing here: our cards are the same for everybody.
    /// </summary>
    public bool HasConsent { get; private set; }

    private Clock Clock => ui.Stage.Clocks.Real;

    /// <summary>
    /// Counts the cards handed out to banners and full-screen advertisements together, so the
    /// formats share one sequence.
    /// </summary>
    private int shownCards;

    public bool Serves(AdType format) => formats.Contains(format);

    /// <summary>
    /// There is nothing to wait for, so done runs before Initialize returns.
    /// </summary>
    public void Initialize(Action done) => done();

    public void SetConsent(bool isGiven) => HasConsent = isGiven;

    public IAd Load(AdType format, string unitId, Action<AdNotice> tell) => new Ad(this, ui, format, tell);

    private HouseCard NextCard()
    {
        // The remainder wraps round: with two cards, counts 0, 1 and 2 give the first, the second
        // and the first again.
        var card = HouseCard.All[shownCards % HouseCard.All.Count];
        shownCards++;
        return card;
    }

    private sealed class Ad : IAd
    {
        /// <summary>
        /// False until a successful answer. A full-screen card clears it when shown; a banner
        /// leaves it true, so it can be hidden and shown again.
        /// </summary>
        public bool CanShow { get; private set; }

        private readonly BakeryAdNetwork network;
        private readonly Ui ui;
        private readonly AdType format;
        private readonly Action<AdNotice> tell;
        private readonly Life life = new();
        private Node? banner;

        public Ad(BakeryAdNetwork network, Ui ui, AdType format, Action<AdNotice> tell)
        {
            this.network = network;
            this.ui = ui;
            this.format = format;
            this.tell = tell;
            // Without a timer no notice ever comes, and CanShow stays false.
            if (network.Trouble == NetworkTrouble.NeverAnswers) return;
            network.Clock.After(network.Trouble == NetworkTrouble.Slow ? SlowLoadTime : LoadTime, Answer, life);
        }

        public void Show(BannerAdPoss position)
        {
            if (format == AdType.Banner) ShowBanner(position);
            else ShowCard();
        }

        public void Hide()
        {
            // Forgetting the node makes the next Show build a new banner with the next card, which
            // is reported as Paid again.
            banner?.Remove();
            banner = null;
        }

        public void Dispose()
        {
            Hide();
            life.End();
        }

        private void Answer()
        {
            // Set before the notice, so that a listener can show the advertisement straight from
            // Loaded.
            CanShow = network.Trouble != NetworkTrouble.Empty;
            Tell(CanShow ? AdNotice.Loaded : AdNotice.FailedToLoad);
        }

        private void ShowBanner(BannerAdPoss position)
        {
            // A repeated Show only moves the standing banner; Paid is told once for each new one.
            var isNew = banner is null;
            banner ??= ui.Stage.Marginal.Add(new HouseBanner(ui, network.NextCard()));
            banner.Y = GetAdPosition(position, banner.Height);
            if (isNew) Tell(AdNotice.Paid);
        }

        /// <summary>A banner at the top or bottom stands outside the surface, which shrinks to make room for it.</summary>
        private static float GetAdPosition(BannerAdPoss position, float height) => position switch
        {
            BannerAdPoss.Top => -height,
            BannerAdPoss.Bottom => Stage.Height - 1, // One unit of overlap leaves no gap.
            BannerAdPoss.TopLeft or BannerAdPoss.TopRight => 0,
            BannerAdPoss.Center or BannerAdPoss.CenterLeft or BannerAdPoss.CenterRight => (Stage.Height - height) / 2,
            _ => Stage.Height - height,
        };

        private void ShowCard()
        {
            // Cleared before the faults are checked, so a failed attempt uses up the advertisement
            // too.
            CanShow = false;
            if (network.Trouble == NetworkTrouble.FailsToShow) Tell(AdNotice.FailedToShow);
            if (network.Trouble is NetworkTrouble.FailsToShow or NetworkTrouble.NeverOpens) return;
            var card = ui.Open(new HouseAd(ui, network.NextCard()));
            life.AtEnd(card.Close);
            card.Closed += () =>
            {
                // Earned goes out before Closed, so the reward is known by the time the listener
                // hears of the closing. Other full-screen formats never earn.
                if (card.IsWatched && format == AdType.RewardedVideo) Tell(AdNotice.Earned);
                Tell(AdNotice.Closed);
            };
            Tell(AdNotice.Opened);
            Tell(AdNotice.Paid);
            // Here the failure arrives two seconds after Opened and Paid, while the card may still
            // be open.
            if (network.Trouble == NetworkTrouble.FailsAfterOpening)
                network.Clock.After(seconds: 2, () => Tell(AdNotice.FailedToShow), life);
        }

        private void Tell(AdNotice notice)
        {
            tell(notice);
            if (network.Trouble == NetworkTrouble.AnswersTwice) tell(notice);
        }
    }
}
