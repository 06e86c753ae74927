/*
 * Plays through the help panel: opens a topic and its questions, goes back with Escape, then does
 * the same in another topic. The order matters, because each expectation checks the state that the
 * earlier steps left.
 */
using Dornapel.Platform.Input;

namespace Dornapel.Game.App.Scenes;

public sealed class HelpScene : ShellScene
{
    protected override void Build()
    {
        var help = App.Plug(new HelpFeature()).OpenPanel();

        Step("choose a topic", () => Press("Playing levels"));
        Step("open a question", () => Click(help.FAQFieldView!.Sections[0].Button));
        Step("open another", () => Click(help.FAQFieldView!.Sections[1].Button));
        Expect("only that one is open", () => OpenSections() is [1]);
        Step("go back", () => Type(Key.Escape));
        Expect("the topics are shown", () => help is { IsOpen: true, FAQFieldView: null });
        Step("choose another topic", () => Press("Lives"));
        // The same place was open in the previous topic. A new topic builds new, closed sections,
        // so one press has to be enough.
        Step("open the question in the same place", () => Click(help.FAQFieldView!.Sections[1].Button));
        Expect("it opens at the first press", () => OpenSections() is [1]);
        Step("press it again", () => Click(help.FAQFieldView!.Sections[1].Button));
        Expect("it closes", () => OpenSections() is []);

        // Reads FAQFieldView anew at each call, because going back clears it and the next topic
        // replaces it.
        int[] OpenSections() => [.. help.FAQFieldView!.Sections.Index().Where(row => row.Item.IsOpen).Select(row => row.Index)];
    }
}
