using System.Globalization;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Season;

/// <summary>The season pass as its designers have written it, and the ids under which a month of it is stored.</summary>
/// <param name="passName">The text key of its name.</param>
/// <param name="selectedBGColor">The colour of the lines between the rows.</param>
public sealed record Vexo_VerirEduzData(
    string seasonPassID, string passName, string icon, string frameObjectIcon, string selectedBGColor,
    Vexo_VerirEduzRewardInfo passRewardData) : IFigures
{
    private const string StartForm = "MM/dd/yyyy HH:mm:ss";

    public static string File => "season-pass.json";

    /// <summary>The number of the last step. Step 0 comes before those that are listed.</summary>
    public int LastStep => passRewardData.seasonPassRewardTargetDatas.Count;

    public static string TextOf(DateTime time) => time.ToString(StartForm, CultureInfo.InvariantCulture);

    /// <summary>The start of the pass with this id, such as "SeasonPass#03/01/2025 00:00:00#". Null if the text is no id.</summary>
    public static DateTime? StartOf(string passId) => passId.Split('#') is [.., var text, ""]
        && DateTime.TryParseExact(text, StartForm, CultureInfo.InvariantCulture, DateTimeStyles.None, out var start) ? start : null;

    public static string GetSeasonPassRewardIdOf(string passId, int step, SeasonPassState track) => $"{passId}{step}{track}";

    public string SeasonPassIDAt(DateTime start) => $"{seasonPassID}#{TextOf(start)}#";

    public Vexo_VerirEduzRewardTargetData StepAt(int step) =>
        step == 0 ? passRewardData.initialSeasonPassRewardTargetData : passRewardData.seasonPassRewardTargetDatas[step - 1];

    public int GetTotalRequiredRewardKeys() => passRewardData.seasonPassRewardTargetDatas.Sum(step => step.passRewardTarget);

    public IEnumerable<string> Faults()
    {
        if (seasonPassID.Contains(SeasonPasses.Separator))
            yield return $"seasonPassID: ids are stored with {SeasonPasses.Separator} between them. Take it out.";
        if (selectedBGColor is not ['#', _, _, _, _, _, _] || !selectedBGColor.Skip(1).All(char.IsAsciiHexDigit))
            yield return "selectedBGColor: write a colour, as in \"#ffe9a0\".";
        foreach (var fault in passRewardData.Faults()) yield return fault;
    }
}
