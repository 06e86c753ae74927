namespace Dornapel.Game.PlayerData;

/// <summary>One part of the save model.</summary>
public abstract record SerializableData
{
    /// <summary>Called before writing, to update the stored form.</summary>
    public virtual void serialize()
    {
    }

    /// <summary>Called after reading, to restore the data from its stored form.</summary>
    public virtual void parse()
    {
    }
}
