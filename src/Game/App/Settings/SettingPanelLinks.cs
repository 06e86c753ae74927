using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>The pages of the web that the game leads to, from its settings. Where one is null, its button is not shown.</summary>
public sealed class SettingPanelLinks(Ui ui)
{
    /// <summary>Where the game is rated and its newest version is to be had.</summary>
    public Uri? StoreLink => Read(nameof(StoreLink));

    /// <summary>The maker's other games.</summary>
    public Uri? MoreAppsLink => Read(nameof(MoreAppsLink));

    public Uri? LiveSupportLink => Read(nameof(LiveSupportLink));

    /// <summary>It holds the terms of use too.</summary>
    public Uri? PrivaryPolicyLink => Read(nameof(PrivaryPolicyLink));

    /// <summary>1 to 4 are the places where the maker can be followed; any other number is the live support.</summary>
    public Uri? GetLink(int index) => index switch
    {
        1 => Read("PageLink"),
        2 => Read("PhotosLink"),
        3 => Read("VideosLink"),
        4 => Read("NewsLink"),
        _ => LiveSupportLink,
    };

    /// <summary>Shows a page in the browser. Without a browser, the player gets the address to paste.</summary>
    public void Open(Uri? page)
    {
        if (page is null || ui.Game.Options.Outside.Browser.Open(page)) return;
        ui.CopyToClipboard(page.AbsoluteUri);
        ui.Toast("Settings/AddressCopied");
    }

    /// <summary>The address that a setting holds.</summary>
    public Uri? Read(string name) => ui.Game.GameConfigManager.GetAddressConfiguration(name);
}
