namespace Dornapel.Game.App;

/// <param name="LanguageCode">The code that is stored as the player's choice.</param>
/// <param name="Name">The English name, which is also the name of the language's table.</param>
/// <param name="OwnName">The name in the language itself.</param>
/// <param name="SystemCode">The code that operating systems use.</param>
/// <param name="Font">An extra typeface among the assets, if the game's own lacks the script.</param>
public sealed record Language(string LanguageCode, string Name, string OwnName, string SystemCode, string? Font = null)
{
    public string Table => $"texts/{Name}.json";
}
