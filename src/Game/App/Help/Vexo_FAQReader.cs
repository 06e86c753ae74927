using System.Xml;
using System.Xml.Linq;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.App;

/// <summary>Reads an XML property list in which each heading has a dictionary of questions and answers.</summary>
public sealed class Vexo_FAQReader
{
    /// <summary>Whether the file is a property list. If not, there are no topics.</summary>
    public bool Read { get; }

    /// <summary>The topics. Without enough dictionaries, the last headings are left out. A missing answer is empty.</summary>
    public IReadOnlyList<FAQTopic> Topics { get; } = [];

    public Vexo_FAQReader(string text, Log log)
    {
        try
        {
            using var reader = XmlReader.Create(new StringReader(text), new() { DtdProcessing = DtdProcessing.Ignore });
            var topics = XDocument.Load(reader).Element("plist")?.Element("dict") ?? throw new XmlException("It has no plist with a dict.");
            // The first key belongs to the first dictionary, and so on, wherever they stand.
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
