using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>The questions of a topic. At most one answer is open.</summary>
public sealed class Vexo_FAQFieldView : Column
{
    public IReadOnlyList<Vexo_FAQFieldSection> Sections { get; }

    private readonly ScrollView list;

    /// <param name="say">Turns a text from the file into the words to show.</param>
    public Vexo_FAQFieldView(Ui ui, FAQTopic topic, string icon, Func<string, Words> say, Action back) : base(Gap.Small)
    {
        Sections = [.. topic.Questions.Select((pair, i) =>
            new Vexo_FAQFieldSection(ui, say(pair.Question), say(pair.Answer), () => ShowTextField(i)))];
        list = ui.Scroll(Sections);
        var headerText = ui.Text(say(topic.Heading), TypeSize.Large);
        Put(new Row(Gap.Medium, ui.BackButton(back, 104), headerText, new Spacer(), ui.Picture(icon, 96)) { FillsWidth = true }, list);
    }

    private void ShowTextField(int index)
    {
        var section = Sections[index];
        var wasOpen = section.IsOpen;
        foreach (var open in Sections.Where(other => other.IsOpen)) open.UnSelectThis();
        if (wasOpen) return;
        section.SelectThis();
        // Scrolls only as far as the answer needs, and never moves its question out of view.
        var height = section.Height;
        var questionTop = section.Y - height * section.Pivot.Y - Gap.Tiny;
        var answerBottom = questionTop + height + Gap.Medium;
        var offset = Math.Max(list.Offset, answerBottom - list.Height);
        list.ScrollTo(Math.Min(offset, questionTop));
    }
}
