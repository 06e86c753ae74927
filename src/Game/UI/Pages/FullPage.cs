using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>A <see cref="UI.Page"/> that opens over everything, with a cross in its corner.</summary>
public class FullPage : Popup
{
    /// <summary>The distance of the buttons in the corners from the edges.</summary>
    private const float ButtonInset = 78;

    public Page Page { get; }

    /// <inheritdoc cref="Page.Content"/>
    public Column Content => Page.Content;

    public Button Cross { get; }

    private bool isCovering;

    /// <inheritdoc cref="UI.Page.Page(Ui, Words, Theme?, string?)"/>
    public FullPage(Ui ui, Words title, Theme? theme = null, string? head = null) : base(ui)
    {
        FadeSeconds = 0.18;
        BlackBG.IsVisible = false;
        Page = Body.Add(new Page(ui, title, theme, head));
        Cross = Body.Add(ui.CloseButton(Close));
        Cross.Place = new(Stage.Width - ButtonInset, ButtonInset);
        Cross.Order = 1;
        Closed += Uncover;
        Life.AtEnd(Uncover);
    }

    /// <summary>Adds a question mark in the upper left corner.</summary>
    public Button AddHelp(Action open)
    {
        var help = Body.Add(Ui.RoundButton("Help", "ui/Help", open));
        help.Place = new(ButtonInset);
        return help;
    }

    protected override void OnTryClose() => Cross.Press();

    protected override void InAnimation()
    {
        base.InAnimation();
        if (Page.Ribbon is { } ribbon)
        {
            ribbon.Scale = 0.6f;
            ribbon.Grow(1, 0.35, AutoEase.BackOut);
        }
        Clock.After(AnimationDuration, Cover, Life);
    }

    // Nothing under a full page has to be drawn, from the moment that the first full page is opaque until the last one starts to close.
    private void Cover()
    {
        if (!IsOpen) return;
        isCovering = true;
        if (!AnotherCovers()) Ui.Game.Vexo_GameDelegates.Raise_OnFullScreenUIOpen();
    }

    private void Uncover()
    {
        if (!isCovering) return;
        isCovering = false;
        if (!AnotherCovers()) Ui.Game.Vexo_GameDelegates.Raise_OnFullScreenUIClose();
    }

    private bool AnotherCovers() => Ui.Panels.Any(panel => panel != this && panel is FullPage { isCovering: true });
}
