using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Gets the player's answer on privacy, starts the network after it, and passes on every change.</summary>
/// <param name="openPolicy">Opens the page with the privacy policy; null when there is none.</param>
public sealed class AdsConsentController(Ui ui, AdsMaster ads, Analytics analytics, Action? openPolicy = null)
{
    private const double StartDelay = 0.2;

    /// <summary>The question is out of the way for this run, whatever the answer.</summary>
    public bool ConsentIsGiven { get; private set; }

    public Consent Consent { get; } = new(ui.Game.Preferences);

    /// <param name="canAsk">Whether this is a moment for a question.</param>
    public void Start(Func<bool> canAsk, Life life) => ui.Stage.Clocks.Real.Run(GatherConsent(canAsk, life), life);

    public PrivacyPanel ShowPrivacyOptionsForm()
    {
        if (ui.Panels.OfType<PrivacyPanel>().FirstOrDefault() is { } open) return open;
        var panel = new PrivacyPanel(ui, Consent.AllowsStatistics, Consent.AllowsPersonalAds, openPolicy);
        panel.Statistics.Switched += isOn => Change(() => Consent.AllowsStatistics = isOn);
        panel.PersonalAds.Switched += isOn => Change(() => Consent.AllowsPersonalAds = isOn);
        panel.Closed += () => Consent.IsAnswered = true;
        return ui.Open(panel);
    }

    /// <summary>As if the player had never been asked.</summary>
    public void ResetConsentInformation() =>
        Change(() =>
        {
            Consent.IsAnswered = false;
            Consent.AllowsStatistics = true;
            Consent.AllowsPersonalAds = false;
        });

    private IEnumerable<Wait> GatherConsent(Func<bool> canAsk, Life life)
    {
        yield return Wait.Seconds(StartDelay);
        if (ads.Figures.AsksForConsent && !Consent.IsAnswered)
        {
            // The loading screen must not wait for an advertisement that waits for an answer.
            ui.Game.GameUtilities.StartAppOpenAdStatus = AdsMaster.Failed;
            yield return Wait.Until(canAsk, every: 0.5);
            var panel = ShowPrivacyOptionsForm();
            yield return Wait.Until(() => !panel.IsOpen);
        }
        ConsentIsGiven = true;
        ads.Provider?.Network.SetConsent(Consent.AllowsPersonalAds);
        ads.MobileAdsInitialize();
        ui.Game.CloudInit.AddInitAction(Declare, life);
    }

    private void Change(Action change)
    {
        change();
        ads.Provider?.Network.SetConsent(Consent.AllowsPersonalAds);
        if (ConsentIsGiven) Declare();
    }

    // Whoever has said no to statistics gets no line, not even this one.
    private void Declare()
    {
        var forAds = Consent.AllowsPersonalAds ? "granted" : "denied";
        analytics.Levels.OnLogEvent("consent",
        [
            new("ad_storage", forAds), new("ad_personalization", forAds), new("ad_user_data", forAds), new("analytics_storage", "granted"),
        ]);
    }
}
