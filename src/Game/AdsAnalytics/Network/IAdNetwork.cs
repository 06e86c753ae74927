namespace Dornapel.Game.AdsAnalytics;

/// <summary>Where advertisements come from. It speaks on the game's thread; it may be late, silent, or say things twice.</summary>
public interface IAdNetwork
{
    /// <summary>A format that it doesn't serve is never asked for, and nothing waits for it.</summary>
    bool Serves(AdType format);

    void Initialize(Action done);

    /// <summary>Whether it may remember the player and choose for him. Told before it starts, and at each change.</summary>
    void SetConsent(bool isGiven);

    /// <param name="tell">Hears all that becomes of this advertisement.</param>
    IAd Load(AdType format, string unitId, Action<AdNotice> tell);
}
