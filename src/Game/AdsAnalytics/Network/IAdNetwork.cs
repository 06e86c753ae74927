namespace Dornapel.Game.AdsAnalytics;

/// <summary>A source of advertisements. Its notices arrive on the game's thread, but may be late, missing or repeated.</summary>
public interface IAdNetwork
{
    /// <summary>Whether the network has advertisements of this format. If not, the game never requests one.</summary>
    bool Serves(AdType format);

    void Initialize(Action done);

    /// <summary>
    /// Sets whether the network may choose advertisements by what it knows of the player. The game calls this before it starts the network,
    /// and whenever the player changes the choice.
    /// </summary>
    void SetConsent(bool isGiven);

    /// <param name="tell">Receives every notice about the advertisement.</param>
    IAd Load(AdType format, string unitId, Action<AdNotice> tell);
}
