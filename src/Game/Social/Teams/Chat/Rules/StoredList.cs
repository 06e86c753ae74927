using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>Words that the store keeps for the player who is signed in, each followed by a comma. The oldest make room.</summary>
internal sealed class StoredList(SocialData social, string name)
{
    private const int Most = 300;

    public List<string> All => [.. social.Prefs.GetString(Key).Split(',').Where(word => !string.IsNullOrWhiteSpace(word)).Distinct()];

    private string Key => $"{name}_{social.PlayerId}";

    public bool Contains(string word) => All.Contains(word);

    public void Add(string word)
    {
        if (!Contains(word)) Store(All.Append(word).TakeLast(Most));
    }

    public void Remove(string word) => Store(All.Where(other => other != word));

    private void Store(IEnumerable<string> words) => social.Prefs.SetString(Key, string.Concat(words.Select(word => $"{word},")));
}
