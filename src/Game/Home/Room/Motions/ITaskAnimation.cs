using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>How the old thing leaves a spot and the new one arrives. The methods only add steps to a motion.</summary>
public interface ITaskAnimation
{
    void PlayRemoveAnimation(NodeMotion motion, SpotLook oldLook);

    /// <param name="landed">Called when the thing lands, for dust, sparkles and sound.</param>
    void PlayPlaceAnimation(NodeMotion motion, SpotLook newLook, Action landed);
}
