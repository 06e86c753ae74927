using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>
/// A list of words, stored for the signed-in player with a comma after each. When the list is full, its oldest words are dropped.
/// </summary>
internal sealed class StoredList(SocialData social, string name)
{
    private const int MaxWords = 300;

    public List<string> All => [.. social.Prefs.GetString(Key).Split(',').Where(word => !string.IsNullOrWhiteSpace(word)).Distinct()];

    private string Key => $"{name}_{social.PlayerId}";

    public bool Contains(string word) => All.Contains(word);

    public void Add(string word)
    {
        if (!Contains(word)) Store(All.Append(word).TakeLast(MaxWords));
    }

    public void Remove(string word) => Store(All.Where(other => other != word));

    private void Store(IEnumerable<string> words) => social.Prefs.SetString(Key, string.Concat(words.Select(word => $"{word},")));
}
