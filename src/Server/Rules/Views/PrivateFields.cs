namespace Dornapel.Server;

/// <summary>Hides the e-mail address and the device in a player's record.</summary>
internal sealed class PrivateFields : DocumentView
{
    private static readonly string[] Hidden = ["EmailId", "LoggedInDeviceID"];

    public override Document Show(Document document, string? player)
    {
        if (!Hidden.Any(document.Has)) return document;
        var fields = document.ToFields();
        foreach (var key in Hidden) fields.Remove(key);
        return document.With(fields);
    }

    // Values written to the hidden fields are ignored. If wrong ones were refused instead, players could guess the right ones.
    public override Document Complete(Document before, Document written, string? player)
    {
        var fields = Show(written, player).ToFields();
        foreach (var key in Hidden.Where(before.Has)) fields[key] = before[key];
        return written.With(fields);
    }
}
