using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.UI;

/// <summary>A picture that can be pressed only once, such as a coin to pick up.</summary>
public sealed class ColliderBtn : SpriteButton
{
    public ColliderBtn(Picture picture) : base(picture) => Pressed += () => DisableButton(changesColour: false);
}
