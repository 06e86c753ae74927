using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>
/// A list of ids, stored for the signed-in player with a comma after each. When the list is full, its oldest ids are dropped.
/// </summary>
internal sealed class StoredList(SocialData social, string name)
{
    private const int MaxIds = 300;

    public List<string> All => [.. social.Prefs.GetString(Key).Split(',').Where(id => !string.IsNullOrWhiteSpace(id)).Distinct()];

    private string Key => $"{name}_{social.PlayerId}";

    public bool Contains(string id) => All.Contains(id);

    public void Add(string id)
    {
        if (!Contains(id)) Store(All.Append(id).TakeLast(MaxIds));
    }

    public void Remove(string id) => Store(All.Where(other => other != id));

    private void Store(IEnumerable<string> ids) => social.Prefs.SetString(Key, string.Concat(ids.Select(id => $"{id},")));
}
