using Dornapel.Platform.Art;

namespace Dornapel.Game.Home;

/// <summary>The pictures and names of the rooms in <see cref="AreaTabHandler"/>.</summary>
public sealed partial record AreaTabSpritesBundle(IReadOnlyList<AreaTabSpritesBundle.AreaTabSpritesData> MyAreaTabSpritesData)
{
    /// <summary>Collects the rooms of the baker or of the dog, without those whose portrait is missing.</summary>
    public static AreaTabSpritesBundle Of(CharactersInfoHolder? episodes, CharType mode, Gallery art) => new([..
        from episode in episodes?.AllEpisodesDetails ?? []
        let portrait = $"characters/{episode.CharacterFinishSprite}"
        where episode.CharacterType == mode && art.Has(portrait)
        select new AreaTabSpritesData(portrait, episode.EpisodeName, episode.EpisodeIndex)]);

    public AreaTabSpritesData? GetAreaSpriteData(int areaID) => MyAreaTabSpritesData.FirstOrDefault(data => data.AreaID == areaID);

    public sealed record AreaTabSpritesData(string AreaSprite, string AreaName, int AreaID);
}
