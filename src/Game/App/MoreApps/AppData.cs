namespace Dornapel.Game.App;

/// <summary>One of the maker's other games, as the list on the web names it.</summary>
/// <param name="section_id">The number of its section, a dot, and the section's heading.</param>
public sealed record AppData(string id, string package_name, string app_name, string app_icon_url, string section_id);
