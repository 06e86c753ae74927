namespace Dornapel.Game.App;

/// <param name="LanguageCode">What is stored when the player chooses it.</param>
/// <param name="Name">In English; its table has this name.</param>
/// <param name="OwnName">What its speakers call it.</param>
/// <param name="SystemCode">What a desktop calls it.</param>
/// <param name="Font">A file among the assets that has the letters of its script, where the game's typeface lacks them.</param>
public sealed record Language(string LanguageCode, string Name, string OwnName, string SystemCode, string? Font = null)
{
    public string Table => $"texts/{Name}.json";
}
