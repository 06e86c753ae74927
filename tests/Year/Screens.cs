/*
 * Keeps a checklist of screen names, each with a flag that tells whether a run has shown it. The
 * list starts from reflection over the game's assembly plus some fixed names, and grows when tab
 * bars come into view. LookAt walks the visible node tree and ticks off what it meets, while Saw
 * ticks off a single node; ToString reports what is still missing. Entries are short type names,
 * so renaming a class also means changing its entry in the fixed lists.
 */
using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Tests.Year;

/// <summary>All panels, pages, covers and tabs that a player can see, and whether the runs have shown them.</summary>
internal sealed partial class Screens
{
    /// <summary>Only testers, the editor and small scenes open these. No press of a player leads there.</summary>
    private static readonly string[] Spare =
    [
        "AreaGiftScript", "AreaTabHandler", "BenchDialog", "BenchMenu", "ChooseRewardController", "FeastStartPanel", "FindTeamPopup",
        "GrannyMissionPopupManager", "InfLifeRewardAnimationView", "LevelSelectionPopup", "MultipleSessionPopupUI",
        "NewAreaUnlockPanel", "NewBoosterUnlockPanel", "SaleOfferMenuScript", "TrackingRequester", "Vexo_TimeMismatchPopUpUI",
        "Vexo_VerirEduzCheatInputPanel", "Vexo_WeeklyMenuProgressLossUIPanel",
    ];

    private static readonly Type[] Kinds = [typeof(Popup), typeof(SceneCover), typeof(TeamsPanel), typeof(ITabContent)];

    /// <summary>Screens that belong to none of the <see cref="Kinds"/>.</summary>
    private static readonly string[] Others =
    [
        "PlayScreen", "RoomPage", "EventsMainTabUI", "EpisodesAvailableInGame", "MansionEpisodeAbout", "Vexo_DailyQuestViewController",
        "ChatTeamPanel", "GamePlayMatesPopupController", "TeammateInvitePopUp", "Vexo_FreeCoinsPanel", "TutorialView", "ShowBoosterDesc",
        "LevelGoalsEndPanel", "LevelLeaveConfirmation", "NewItemUnlockView", "UITutorial_FrozenQuest",
    ];

    /// <summary>
    /// Two matching types with the same short name would make this constructor throw, as it rejects
    /// duplicate keys.
    /// </summary>
    private readonly ConcurrentDictionary<string, bool> isSeen = new(
        from type in typeof(GameRoot).Assembly.GetTypes()
        where !type.IsAbstract && Kinds.Any(type.IsAssignableTo) && !NotForPlayers().IsMatch(type.FullName!) && !Spare.Contains(type.Name)
        select KeyValuePair.Create(type.Name, false));

    public Screens()
    {
        foreach (var name in Others.Concat(Enum.GetValues<HomePage>().Select(page => $"{page} page"))) isSeen[name] = false;
    }

    public void Saw(Node screen)
    {
        // Base types count too, so a subclass also ticks off a listed parent. TryUpdate leaves the
        // list's length alone, so unlisted names on the way up are ignored.
        for (var type = screen.GetType(); type != typeof(Node); type = type.BaseType!)
            isSeen.TryUpdate(type.Name, newValue: true, comparisonValue: false);
    }

    public void LookAt(GameApp app) => LookAt(app.Ui.Stage.Root, owner: "");

    public override string ToString() => $"{isSeen.Count(one => one.Value)} of {isSeen.Count} screens have opened. These have not: "
        + string.Join(", ", isSeen.Where(one => !one.Value).Select(one => one.Key).Order());

    private void LookAt(Node node, string owner)
    {
        if (!node.IsVisible) return;
        var name = node.GetType().Name;
        if (isSeen.ContainsKey(name))
        {
            // The home's other pages are beside the visible surface.
            if (node.ToSurface(node.Size / 2).X is < 0 or > Stage.Width) return;
            Saw(node);
            owner = name;
        }
        if (node is TabsHandler home) isSeen[$"{home.CurrentTabIndex} page"] = true;
        // Tabs join the list only when their screen opens.
        int? chosenTab = node switch
        {
            Tabs tabs => tabs.Chosen,
            Pills pills => pills.Chosen,
            _ => null,
        };
        if (chosenTab >= 0)
        {
            // TryAdd keeps the flags of tabs that were seen earlier. With three buttons and Chosen
            // at 1 under RoomPage, a Tabs node lists "RoomPage Tabs 1" to "RoomPage Tabs 3" and
            // ticks off "RoomPage Tabs 2".
            for (var i = 0; i < node.Children.Count(child => child is Button); i++) isSeen.TryAdd($"{owner} {name} {i + 1}", false);
            isSeen[$"{owner} {name} {chosenTab + 1}"] = true;
        }

        foreach (var child in node.Children) LookAt(child, owner);
    }

    /// <summary>
    /// Tested against the full name, where a plus sign separates a nested type from its outer
    /// class. So types nested in a class whose name ends in Scene drop out.
    /// </summary>
    [GeneratedRegex(@"Scene\+|\.Editor\.|\.DevTools\.")]
    private static partial Regex NotForPlayers();
}
