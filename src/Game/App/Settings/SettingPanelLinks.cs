using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>The web pages that the game can open. If an address is missing, its button isn't shown.</summary>
public sealed class SettingPanelLinks(Ui ui)
{
    /// <summary>The page where players rate the game and download its newest version.</summary>
    public Uri? StoreLink => Read(nameof(StoreLink));

    /// <summary>The page of the maker's other games.</summary>
    public Uri? MoreAppsLink => Read(nameof(MoreAppsLink));

    public Uri? LiveSupportLink => Read(nameof(LiveSupportLink));

    /// <summary>The privacy policy, which includes the terms of use.</summary>
    public Uri? PrivaryPolicyLink => Read(nameof(PrivaryPolicyLink));

    /// <summary>
    /// Returns the address for a number: 1 to 4 are the bakery's pages in social networks, and any other is the live support.
    /// </summary>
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

    /// <summary>Returns the web address that a setting contains.</summary>
    public Uri? Read(string name) => ui.Game.GameConfigManager.GetAddressConfiguration(name);
}
