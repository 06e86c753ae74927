namespace Dornapel.Server;

/// <summary>Of a team's chat, only the lives that were given to the caller: they are his, also when he has left.</summary>
internal sealed class HelpsForCaller : Veil
{
    public override Document? Show(Document document, string? player)
    {
        var fields = new Fields();
        foreach (var key in document.Keys.Where(key => document.Text(key) == $"HelpType:{player}")) fields[key] = document[key];
        return fields.Count > 0 ? document.With(fields) : null;
    }
}
