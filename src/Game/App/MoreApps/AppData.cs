namespace Dornapel.Game.App;

/// <summary>An entry in the online list of the maker's other games.</summary>
/// <param name="section_id">The number of its section, a dot, and the section's heading.</param>
public sealed record AppData(string id, string package_name, string app_name, string app_icon_url, string section_id);
