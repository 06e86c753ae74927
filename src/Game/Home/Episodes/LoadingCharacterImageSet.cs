using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>The portrait of the current episode, under the logo that hides a change of rooms.</summary>
public sealed class LoadingCharacterImageSet : Node
{
    public LoadingCharacterImageSet(Ui ui, InitializerManager areas)
    {
        Anchor = new(0.5f, 1);
        Pivot = new(0.5f, 1);
        Size = new(560);
        var usual = areas.Save.CurrentMode == CharType.Pet ? "characters/DogHappy" : "characters/BakerHappy";
        var characterImage = Add(new Sprite(ui.Art[usual]) { Size = Size, Pivot = TopLeft });
        ui.Follow(this, () =>
        {
            var (mode, number) = areas.Save.CurrentAreaId;
            var lastNumber = areas.AreaManager.GetMaxAreaCount(mode);
            var episode = areas.CharactersInfoHolder?.GetEpisodeDetails(Math.Min(number, lastNumber), mode);
            if (ui.Art.Has($"characters/{episode?.CharacterFinishSprite}"))
                characterImage.Picture = ui.Art[$"characters/{episode!.CharacterFinishSprite}"];
        });
    }
}
