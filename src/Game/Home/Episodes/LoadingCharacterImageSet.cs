/*
 * Shows the portrait of the current mode's episode, keeping the general baker or dog picture when
 * the episode has no details or no art.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>The portrait of the current episode, shown below the logo while the room changes.</summary>
public sealed class LoadingCharacterImageSet : Node
{
    public LoadingCharacterImageSet(Ui ui, InitializerManager areas)
    {
        Anchor = new(0.5f, 1);
        Pivot = new(0.5f, 1);
        Size = new(560);
        var fallback = areas.Save.CurrentMode == CharType.Pet ? "characters/DogHappy" : "characters/BakerHappy";
        var characterImage = Add(new Sprite(ui.Art[fallback]) { Size = Size, Pivot = TopLeft });
        ui.Follow(this, () =>
        {
            var (mode, number) = areas.Save.CurrentAreaId;
            // After the last room, the saved number may lie beyond the rooms that exist. With 12
            // rooms and number 13, Math.Min picks 12, so the last episode's portrait remains.
            var lastExisting = areas.AreaManager.GetMaxAreaCount(mode);
            var episode = areas.CharactersInfoHolder?.GetEpisodeDetails(Math.Min(number, lastExisting), mode);
            if (episode is null) return;
            var portrait = $"characters/{episode.CharacterFinishSprite}";
            if (ui.Art.Has(portrait)) characterImage.Picture = ui.Art[portrait];
        });
    }
}
