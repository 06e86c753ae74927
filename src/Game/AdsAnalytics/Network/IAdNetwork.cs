namespace Dornapel.Game.AdsAnalytics;

/// <summary>A source of advertisements. Its notices arrive on the game's thread, but may be late, missing or repeated.</summary>
public interface IAdNetwork
{
    /// <summary>Whether it has advertisements of this format. If not, none is ever requested.</summary>
    bool Serves(AdType format);

    void Initialize(Action done);

    /// <summary>
    /// Sets whether it may choose advertisements by what it knows of the player. Called before it starts, and at each change.
    /// </summary>
    void SetConsent(bool isGiven);

    /// <param name="tell">Receives every notice about the advertisement.</param>
    IAd Load(AdType format, string unitId, Action<AdNotice> tell);
}
