using System.Drawing;
using System.Numerics;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>
/// Reads what stands on a stage in every language, and names the texts that fare worse than the English ones, for which the screens
/// were laid out. The stage speaks English again afterwards: scenes find their buttons by English words.
/// </summary>
public sealed class Proofreader
{
    /// <summary>The smallest letters that can be read: 11 pixels in the usual window.</summary>
    private const float Readable = 22;

    /// <summary>A text may shrink to this share of the English one, and always to the smallest of the usual sizes.</summary>
    private const float SmallestShare = 0.6f;

    /// <summary>More lines than these beside a button are no caption any more, unless English has many too.</summary>
    private const int MostLines = 3;

    /// <summary>A line is higher than its letters, so boxes may touch by so much.</summary>
    private const float Slack = 8;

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

    /// <summary>False for a language that has no table.</summary>
    public bool Speak(Stage stage, string name)
    {
        var table = languages.Find(language => language.Name == name).Table;
        if (table is not null) stage.Texts.Use(table);
        return table is not null;
    }

    /// <summary>Goes through an open scene, and reads after every step.</summary>
    public List<string> FindFaults(SmallScene scene, Stage stage)
    {
        var faults = new OrderedDictionary<string, int>();
        for (var step = 0; step <= scene.Steps.Count; step++)
        {
            if (step > 0) scene.Steps[step - 1].Run();
            scene.PassTime(SmallScene.StepTime);
            foreach (var fault in FindFaults(stage)) faults.TryAdd(fault, step);
        }
        return [.. faults.Select(fault => $"step {fault.Value}, {fault.Key}")];
    }

    public List<string> FindFaults(Stage stage)
    {
        // The editor, which is the only wide stage, speaks English.
        if (stage.IsWide) return [];
        var faults = new List<string>();
        var model = Measure(stage);
        foreach (var (name, table) in languages)
        {
            stage.Texts.Use(table);
            var all = Measure(stage);
            foreach (var (label, now) in all)
                if (model.TryGetValue(label, out var before) && before.Text != now.Text && Judge(label, before, now) is { } fault)
                    faults.Add($"{name}: \"{now.Text}\" {fault} (\"{before.Text}\")".Replace("\n", @"\n"));

            string? Judge(Label label, Setting before, Setting now)
            {
                if (before.Fit.IsWhole && !now.Fit.IsWhole) return "is cut or broken";
                if (now.Lines > MostLines && now.Lines >= 2 * before.Lines) return $"takes {now.Lines} lines in place of {before.Lines}";
                if (now.Fit.FontSize < Least(before.Fit.FontSize))
                    return $"shrinks from {before.Fit.FontSize:0} to {now.Fit.FontSize:0}";
                if (before.Holders.Except(now.Holders).FirstOrDefault() is { } left)
                    return $"juts out of its {left.GetType().Name}";
                return all.Where(other => other.Value.Layer == now.Layer && Touch(now, other.Value))
                    .Where(other => model.TryGetValue(other.Key, out var was) && !before.Box.IntersectsWith(was.Box))
                    .Select(other => $"runs into \"{other.Value.Text}\"").FirstOrDefault();
            }
        }
        stage.Texts.Use(english);
        stage.Rehearse();
        return [.. faults.Distinct()];
    }

    private static float Least(float english) =>
        Math.Max(Math.Min(Readable, english * 0.9f), Math.Min(TypeSize.Tiny - 1, english * SmallestShare));

    private static bool Touch(Setting one, Setting other) => RectangleF.Inflate(one.Box, -2, -Slack).IntersectsWith(other.Box);

    private static Dictionary<Label, Setting> Measure(Stage stage)
    {
        stage.Rehearse();
        return Eyes.Labels(stage.Root).Where(label => label.Text != "").ToDictionary(label => label, label =>
        {
            var box = BoxOf(label, label.Fit.Place, label.Fit.Size);
            var holders = Eyes.Holders(label).ToList();
            // What a list holds may move out of sight, and the bubble takes the size of its words a frame later.
            var around = holders.TakeWhile(holder => holder is not (ScrollView or Bubble))
                .Where(holder => RectangleF.Inflate(BoxOf(holder, default, holder.Size), Slack, Slack).Contains(box));
            return new Setting(label.Text, label.Fit, label.LineCount, box, [.. around],
                holders.Find(holder => holder is Popup or { Clips: true }));
        });
    }

    private static RectangleF BoxOf(Node node, Vector2 place, Vector2 size)
    {
        var one = node.ToSurface(place);
        var other = node.ToSurface(place + size);
        return new(new PointF(Vector2.Min(one, other)), new SizeF(Vector2.Abs(other - one)));
    }

    /// <param name="Holders">Those of the label's holders within which its letters lie.</param>
    /// <param name="Layer">Its panel or list: only texts of the same one can run into each other.</param>
    private sealed record Setting(string Text, TextFit Fit, int Lines, RectangleF Box, List<Node> Holders, Node? Layer);
}
