namespace Dornapel.Game.App;

/// <param name="LanguageCode">What is stored when the player chooses it.</param>
/// <param name="Name">In English; its table has this name.</param>
/// <param name="OwnName">What its speakers call it.</param>
/// <param name="SystemCode">What a desktop calls it.</param>
public sealed record Language(string LanguageCode, string Name, string OwnName, string SystemCode)
{
    public string Table => $"texts/{Name}.json";
}
