using System.Xml;
using System.Xml.Linq;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.App;

/// <summary>Reads a property list that maps each heading to a dictionary of questions and answers.</summary>
public sealed class Vexo_FAQReader
{
    /// <summary>False when the file is no such list; then there are no topics.</summary>
    public bool Read { get; }

    /// <summary>A heading without a dictionary is left out; a question without an answer has an empty one.</summary>
    public IReadOnlyList<FAQTopic> Topics { get; } = [];

    public Vexo_FAQReader(string text, Log log)
    {
        try
        {
            using var reader = XmlReader.Create(new StringReader(text), new() { DtdProcessing = DtdProcessing.Ignore });
            var topics = XDocument.Load(reader).Element("plist")?.Element("dict") ?? throw new XmlException("It has no plist with a dict.");
            // Each kind of element counts for itself, however the kinds are mixed.
            Topics = [.. topics.Elements("key").Zip(topics.Elements("dict"), (key, topic) => new FAQTopic(key.Value, Pairs(topic)))];
            Read = true;
        }
        catch (XmlException e)
        {
            log.Error($"Exception importing xml file: {e.Message}");
        }
    }

    private static List<(string, string)> Pairs(XElement topic) =>
        [.. topic.Elements("key").Select((question, i) => (question.Value, topic.Elements("string").ElementAtOrDefault(i)?.Value ?? ""))];
}
