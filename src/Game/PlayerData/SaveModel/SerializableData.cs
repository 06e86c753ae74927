namespace Dornapel.Game.PlayerData;

/// <summary>One part of the save model.</summary>
public abstract record SerializableData
{
    /// <summary>Before it is written: brings what is stored up to date.</summary>
    public virtual void serialize()
    {
    }

    /// <summary>After it was read: makes what is used from what is stored.</summary>
    public virtual void parse()
    {
    }
}
