using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>A jelly that appears for one animation, and is then hidden again.</summary>
public sealed class jellySpineController : Sprite
{
    /// <summary>The name of the current animation, or of the last one.</summary>
    public string AnimationName { get; private set; } = "";

    private readonly IReadOnlyDictionary<string, Func<NodeMotion, NodeMotion>> states;
    private Motion? playing;

    /// <param name="states">The animations, by name.</param>
    public jellySpineController(Picture picture, IReadOnlyDictionary<string, Func<NodeMotion, NodeMotion>> states) : base(picture)
    {
        this.states = states;
        IsVisible = false;
    }

    public void PlayInstantJellyAnim(string stateName)
    {
        playing?.Stop();
        AnimationName = stateName;
        IsVisible = true;
        Scale = 1;
        playing = states[stateName](Begin()).Then(() => IsVisible = false);
    }
}
