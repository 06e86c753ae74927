using System.Drawing;
using System.Numerics;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>
/// Shows a stage in every language, and finds the texts that fit worse than the English ones, for which the screens were laid out.
/// Afterwards the stage is English again, because scenes find their buttons by English words.
/// </summary>
public sealed class Proofreader
{
    /// <summary>The smallest legible size: 11 pixels in the usual window.</summary>
    private const float MinLegibleSize = 22;

    /// <summary>A text may shrink to the smallest usual size, or to this share of its size in English if that is less.</summary>
    private const float MinFontScale = 0.6f;

    /// <summary>A text may always take this many lines. If it takes more, it must take less than twice as many as in English.</summary>
    private const int MaxLines = 3;

    /// <summary>Lines are higher than their letters, so boxes may overlap by this much.</summary>
    private const float Slack = 8;
    private const float SidewaysSlack = 2;

    private readonly IReadOnlyDictionary<string, string> english;
    private readonly List<(string Name, Dictionary<string, string> Table)> languages = [];

    public Proofreader(AssetFiles assets)
    {
        english = new Translation(assets.Read("texts/English.json")).KeyValueList;
        foreach (var file in assets.Find("texts", ".json").Where(file => file != "texts/English.json"))
        {
            var table = new Dictionary<string, string>(english);
            foreach (var (key, text) in new Translation(assets.Read(file)).KeyValueList) table[key] = text;
            languages.Add((Path.GetFileNameWithoutExtension(file), table));
        }
    }

    /// <summary>Changes the language of a stage. Returns false if the language has no table.</summary>
    public bool UseLanguage(Stage stage, string name)
    {
        var table = languages.Find(language => language.Name == name).Table;
        if (table is not null) stage.Texts.Use(table);
        return table is not null;
    }

    /// <summary>Runs the steps of an open scene, and checks the texts after each.</summary>
    public List<string> FindFaults(SmallScene scene, Stage stage)
    {
        var faults = new OrderedDictionary<string, int>();
        for (var step = 0; step <= scene.Steps.Count; step++)
        {
            if (step > 0) scene.Steps[step - 1].Run();
            scene.AdvanceTime(SmallScene.StepTime);
            foreach (var fault in FindFaults(stage)) faults.TryAdd(fault, step);
        }
        return [.. faults.Select(fault => $"step {fault.Value}, {fault.Key}")];
    }

    public List<string> FindFaults(Stage stage)
    {
        // The editor has the only wide stage, and is always English.
        if (stage.IsWide) return [];
        var faults = new List<string>();
        var englishLabels = Measure(stage);
        foreach (var (name, table) in languages)
        {
            stage.Texts.Use(table);
            var labels = Measure(stage);
            foreach (var (label, translated) in labels)
                if (englishLabels.TryGetValue(label, out var original) && original.Text != translated.Text
                    && Judge(original, translated) is { } fault)
                    faults.Add($"{name}: \"{translated.Text}\" {fault} (\"{original.Text}\")".Replace("\n", @"\n"));

            string? Judge(LabelLayout original, LabelLayout translated)
            {
                if (original.Fit.IsWhole && !translated.Fit.IsWhole) return "is cut or broken";
                if (translated.Lines > MaxLines && translated.Lines >= 2 * original.Lines)
                    return $"takes {translated.Lines} lines in place of {original.Lines}";
                if (translated.Fit.FontSize < MinFontSize(original.Fit.FontSize))
                    return $"shrinks from {original.Fit.FontSize:0} to {translated.Fit.FontSize:0}";
                if (original.Holders.Except(translated.Holders).FirstOrDefault() is { } lostHolder)
                    return $"juts out of its {lostHolder.GetType().Name}";
                // Texts that overlap in English too are left out, such as the label itself.
                return labels.Where(other => other.Value.Layer == translated.Layer && Touch(translated, other.Value))
                    .Where(other => englishLabels.TryGetValue(other.Key, out var inEnglish) && !original.Box.IntersectsWith(inEnglish.Box))
                    .Select(other => $"runs into \"{other.Value.Text}\"").FirstOrDefault();
            }
        }
        stage.Texts.Use(english);
        stage.Rehearse();
        return [.. faults.Distinct()];
    }

    private static float MinFontSize(float englishSize)
    {
        // A text that is tiny in English may still shrink a little.
        var legible = Math.Min(MinLegibleSize, englishSize * 0.9f);
        var shrunk = Math.Min(TypeSize.Tiny - 1, englishSize * MinFontScale);
        return Math.Max(legible, shrunk);
    }

    private static bool Touch(LabelLayout label, LabelLayout other) =>
        RectangleF.Inflate(label.Box, -SidewaysSlack, -Slack).IntersectsWith(other.Box);

    private static Dictionary<Label, LabelLayout> Measure(Stage stage)
    {
        stage.Rehearse();
        return StageReader.Labels(stage.Root).Where(label => label.Text != "").ToDictionary(label => label, label =>
        {
            var box = BoxOf(label, label.Fit.Place, label.Fit.Size);
            var holders = StageReader.Holders(label).ToList();
            // The contents of a list may be scrolled out of sight, and a bubble adapts to its text only in the next frame.
            var around = holders.TakeWhile(holder => holder is not (ScrollView or Bubble))
                .Where(holder => RectangleF.Inflate(BoxOf(holder, default, holder.Size), Slack, Slack).Contains(box));
            return new LabelLayout(label.Text, label.Fit, label.LineCount, box, [.. around],
                holders.Find(holder => holder is Popup or { HidesOverflow: true }));
        });
    }

    private static RectangleF BoxOf(Node node, Vector2 place, Vector2 size)
    {
        var corner = node.ToSurface(place);
        var opposite = node.ToSurface(place + size);
        return new(new PointF(Vector2.Min(corner, opposite)), new SizeF(Vector2.Abs(opposite - corner)));
    }

    /// <param name="Holders">The nodes around the label that hold all of its letters.</param>
    /// <param name="Layer">The panel or list of the label. Only texts in the same panel or list can overlap.</param>
    private sealed record LabelLayout(string Text, TextFit Fit, int Lines, RectangleF Box, List<Node> Holders, Node? Layer);
}
