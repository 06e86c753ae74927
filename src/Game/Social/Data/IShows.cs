namespace Dornapel.Game.Social.Data;

/// <summary>A popup that is handed what it is to show, before it is seen.</summary>
public interface IShows<in T>
{
    void SetData(T shown);
}
