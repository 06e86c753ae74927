namespace Dornapel.Game.App;

/// <summary>What becomes of a sound that is asked for again. Repeats without a voice of their own cut each other off.</summary>
public enum MyAudioPlayType
{
    /// <summary>Each has its own voice.</summary>
    Multiple,

    /// <summary>It has none while the first still sounds.</summary>
    Single,

    /// <summary>It has none within the frame of the first.</summary>
    Frame,
}
