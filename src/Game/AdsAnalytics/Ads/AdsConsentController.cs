using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Asks the player about privacy, then starts the ad network. Later changes of the choices take effect at once.</summary>
/// <param name="openPolicy">Opens the privacy policy; null if there is none.</param>
public sealed class AdsConsentController(Ui ui, AdsMaster ads, Analytics analytics, Action? openPolicy = null)
{
    private const double StartDelay = 0.2;

    /// <summary>Whether the question is settled for this run, whatever the answer.</summary>
    public bool ConsentIsGiven { get; private set; }

    public Consent Consent { get; } = new(ui.Game.Preferences);

    /// <param name="canAsk">Whether the question may be shown now.</param>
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

    /// <summary>Restores the state before the player was first asked.</summary>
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
            // The loading screen doesn't wait for an advertisement, because none is loaded before the player has answered.
            ui.Game.GameUtilities.StartAppOpenAdStatus = AdsMaster.Failed;
            yield return Wait.Until(canAsk, every: 0.5);
            var panel = ShowPrivacyOptionsForm();
            yield return Wait.Until(() => !panel.IsOpen);
        }
        ConsentIsGiven = true;
        ads.Provider?.Network.SetConsent(Consent.AllowsPersonalAds);
        ads.MobileAdsInitialize();
        ui.Game.CloudInit.AddInitAction(ReportConsent, life);
    }

    private void Change(Action change)
    {
        change();
        ads.Provider?.Network.SetConsent(Consent.AllowsPersonalAds);
        if (ConsentIsGiven) ReportConsent();
    }

    // This event is written only if the player allows statistics, so analytics_storage is always granted.
    private void ReportConsent()
    {
        var forAds = Consent.AllowsPersonalAds ? "granted" : "denied";
        analytics.Levels.OnLogEvent("consent",
        [
            new("ad_storage", forAds), new("ad_personalization", forAds), new("ad_user_data", forAds), new("analytics_storage", "granted"),
        ]);
    }
}
