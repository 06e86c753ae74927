using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.UI;

/// <summary>A picture that answers one press and no more: a coin to pick up.</summary>
public sealed class ColliderBtn : SpriteButton
{
    public ColliderBtn(Picture picture) : base(picture) => Pressed += () => DisableButton(changesColour: false);
}
