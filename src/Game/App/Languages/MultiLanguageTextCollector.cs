using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>For translators: gathers the lines that stand on the screens, wherever they come from.</summary>
public sealed class MultiLanguageTextCollector
{
    public IReadOnlyList<string> Texts => texts;

    private readonly List<string> texts = [];

    public void CheckTextComponent(Node node)
    {
        if (node is Label label) AddThis(label.Text);
        foreach (var child in node.Children) CheckTextComponent(child);
    }

    public void AddThis(string text)
    {
        if (text.Length < 2) return;
        foreach (var line in text.Split('\n'))
            if (line.Trim() != "" && !line.All(char.IsDigit) && !texts.Contains(line)) texts.Add(line);
    }
}
