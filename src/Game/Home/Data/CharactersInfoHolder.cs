using Dornapel.Game.Foundation;

namespace Dornapel.Game.Home;

/// <summary>The descriptions on the cards of the episodes. An episode without one shows that of episode 0.</summary>
public sealed record CharactersInfoHolder(
    int CharacterAreaCount, int PetAreaCount, IReadOnlyList<CharactersInfoHolder.EpisodeDetails> AllEpisodesDetails) : IFigures
{
    public static string File => "characterinfo.json";

    public EpisodeDetails? GetEpisodeDetails(int episode, CharType mode) =>
        AllEpisodesDetails.FirstOrDefault(details => details.EpisodeIndex == episode && details.CharacterType == mode);

    public IEnumerable<string> Faults() =>
        from mode in new[] { (Type: CharType.Character, Count: CharacterAreaCount), (Type: CharType.Pet, Count: PetAreaCount) }
        from episode in Enumerable.Range(1, Math.Clamp(mode.Count, 0, 1000))
        where GetEpisodeDetails(episode, mode.Type) is null
        select $"episode {episode} of {mode.Type} is not described.";

    /// <param name="EpisodeName">Its translation has the key "CharacterName/" + EpisodeName.</param>
    /// <param name="CharacterName">Translated in the same way.</param>
    /// <param name="CharacterSprite">The picture in <c>art/characters</c> that is shown until the episode is finished.</param>
    public sealed record EpisodeDetails(
        CharType CharacterType, int EpisodeIndex, string EpisodeName, string CharacterName,
        string CharacterSprite, string CharacterFinishSprite, string CharacterAboutInfo);
}
