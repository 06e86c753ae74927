namespace Dornapel.Server;

/// <summary>A player's record without the e-mail address and the device.</summary>
internal sealed class PrivateFields : Veil
{
    private static readonly string[] Hidden = ["EmailId", "LoggedInDeviceID"];

    public override Document Show(Document document, string? player)
    {
        if (!Hidden.Any(document.Has)) return document;
        var fields = document.ToFields();
        foreach (var key in Hidden) fields.Remove(key);
        return document.With(fields);
    }

    // Whatever was written into them is dropped: if a wrong guess were refused and a right one not, they could be guessed.
    public override Document Complete(Document before, Document written, string? player)
    {
        var fields = Show(written, player).ToFields();
        foreach (var key in Hidden.Where(before.Has)) fields[key] = before[key];
        return written.With(fields);
    }
}
