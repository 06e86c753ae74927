namespace Dornapel.Platform.Online;

/// <summary>The documents that the watches of one collection hold. Those that see the same one share it.</summary>
internal sealed class Shelf
{
    private readonly Dictionary<string, (Document Document, int Holders)> held = [];

    /// <summary>Gives the one that is here already, if it is of the same version.</summary>
    public Document Take(Document document)
    {
        var (here, holders) = held.GetValueOrDefault(document.Path);
        if (here?.Version != document.Version) here = document;
        held[document.Path] = (here, holders + 1);
        return here;
    }

    public void Return(Document document)
    {
        var (here, holders) = held[document.Path];
        if (holders > 1) held[document.Path] = (here, holders - 1);
        else held.Remove(document.Path);
    }
}
