namespace Dornapel.Server;

/// <summary>The server can't start with a setting. The message has its value and the reason.</summary>
/// <param name="name">The setting's name in "server.json". The option has the same name, after two dashes.</param>
/// <param name="value">Must not contain a password.</param>
public sealed class SettingException(string name, string value, Exception cause) : Exception($"{value}: {Reason.Of(cause)}", cause)
{
    public string Name => name;
}
