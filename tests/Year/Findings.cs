using System.Text.RegularExpressions;
using Dornapel.Game;
using Dornapel.Game.UI;

namespace Dornapel.Tests.Year;

/// <summary>What one or more runs have seen.</summary>
internal sealed partial class Findings
{
    /// <summary>Only testers and small scenes open these.</summary>
    private static readonly string[] Spare =
    [
        "AreaGiftScript", "AreaTabHandler", "BenchDialog", "BenchMenu", "ChooseRewardController", "FeastStartPanel",
        "GrannyMissionPopupManager", "InfLifeRewardAnimationView", "LevelSelectionPopup", "MultipleSessionPopupUI", "NewAreaUnlockPanel",
        "NewBoosterUnlockPanel", "SaleOfferMenuScript", "TrackingRequester", "Vexo_TimeMismatchPopUpUI", "Vexo_VerirEduzCheatInputPanel",
        "Vexo_WeeklyMenuProgressLossUIPanel",
    ];

    /// <summary>Each kind of fault once, with the steps that led to it.</summary>
    public List<string> Faults { get; } = [];

    public event Action<string>? Found;

    /// <summary>The classes of the panels that have opened.</summary>
    public HashSet<Type> Opened { get; } = [];

    /// <summary>How often each thing has happened: kills, claims by their payers, warnings.</summary>
    public SortedDictionary<string, int> Counts { get; } = new(StringComparer.Ordinal);

    private readonly Lock gate = new();

    /// <summary>The panels that a player can reach, and no run has opened.</summary>
    public IEnumerable<string> Unopened() => Panels().Except(Opened).Select(panel => panel.Name).Order();

    public static IEnumerable<Type> Panels() => typeof(GameRoot).Assembly.GetTypes().Where(type =>
        type.IsSubclassOf(typeof(Popup)) && !type.IsAbstract && !NotForPlayers().IsMatch(type.FullName!) && !Spare.Contains(type.Name));

    public void Saw(Popup panel)
    {
        lock (gate)
            for (var type = panel.GetType(); type != typeof(Popup); type = type.BaseType!)
                Opened.Add(type.IsGenericType ? type.GetGenericTypeDefinition() : type);
    }

    /// <summary>True the first time. Figures make no difference.</summary>
    public bool Count(string what)
    {
        what = Figures().Replace(what.Split('\n')[0], "#");
        what = what[..Math.Min(what.Length, 150)];
        lock (gate) return (Counts[what] = Counts.GetValueOrDefault(what) + 1) == 1;
    }

    public void Add(string fault, string story)
    {
        if (!Count($"FAULT {Preamble().Replace(fault, "")}")) return;
        lock (gate) Faults.Add($"{fault}\n{story}");
        Found?.Invoke($"{fault}\n{story}");
    }

    [GeneratedRegex(@"\d+")]
    private static partial Regex Figures();

    [GeneratedRegex("""^Step \d+, "[^"]*": (At deed \d+, )?""")]
    private static partial Regex Preamble();

    [GeneratedRegex(@"Scene\+|\.Editor\.|\.DevTools\.")]
    private static partial Regex NotForPlayers();
}
