namespace Dornapel.Game.Social.Data;

/// <summary>A panel that is given its content before it is shown.</summary>
public interface IShows<in T>
{
    void SetData(T shown);
}
