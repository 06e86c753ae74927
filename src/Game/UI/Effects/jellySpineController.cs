using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>A jelly that shows itself for one wobble, and is hidden again.</summary>
public sealed class jellySpineController : Sprite
{
    /// <summary>What it plays, or has played last.</summary>
    public string AnimationName { get; private set; } = "";

    private readonly IReadOnlyDictionary<string, Func<NodeMotion, NodeMotion>> states;
    private Motion? playing;

    /// <param name="states">Its ways to move, by name.</param>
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
