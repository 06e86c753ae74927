using System.Text;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.App;

/// <summary>For translators: collects the texts that are on the screen, wherever they come from.</summary>
/// <param name="folder">Keeps the texts between runs. With null, they are kept only in memory.</param>
public sealed class MultiLanguageTextCollector(DataFolder? folder, Log log)
{
    public const string path = "MultiLanguageNew.txt";

    public IReadOnlyList<string> Texts => texts;

    private readonly List<string> texts = [];

    public void ReadAllText()
    {
        var lines = folder?.Read(path, Encoding.UTF8.GetString)?.Split('\n') ?? [];
        texts.AddRange([.. lines.Where(line => line.Trim() != "").Except(texts)]);
    }

    public void WriteAllText()
    {
        if (folder is null) return;
        folder.Replace(path, Encoding.UTF8.GetBytes(string.Join('\n', texts)));
        log.Info(folder.PathOf(path));
    }

    public void CheckTextComponent(Node node)
    {
        if (node is Label label) AddThis(label.Text);
        foreach (var child in node.Children) CheckTextComponent(child);
    }

    public void AddThis(string text)
    {
        if (text.Length < 2 || text.Contains("</color>")) return;
        foreach (var line in text.Split('\n'))
            if (line.Trim() != "" && !line.All(char.IsDigit) && !texts.Contains(line)) texts.Add(line);
    }
}
