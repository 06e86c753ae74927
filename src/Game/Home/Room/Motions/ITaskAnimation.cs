using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>How the old thing leaves a spot and the new one comes. Each writes its steps into a motion, whose end is the show's.</summary>
public interface ITaskAnimation
{
    void PlayRemoveAnimation(NodeMotion motion, SpotLook old);

    /// <param name="landed">The moment for dust, sparkles and sound.</param>
    void PlayPlaceAnimation(NodeMotion motion, SpotLook fresh, Action landed);
}
