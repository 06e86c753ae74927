namespace Dornapel.Server;

/// <summary>Shows only the lives in a team's chat that were given to the caller, who may have left the team since.</summary>
internal sealed class HelpsForCaller : DocumentView
{
    public override Document? Show(Document document, string? player)
    {
        var fields = new Fields();
        foreach (var key in document.Keys.Where(key => document.Text(key) == $"HelpType:{player}")) fields[key] = document[key];
        return fields.Count > 0 ? document.With(fields) : null;
    }
}
