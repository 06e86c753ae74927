using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>One of the five buttons in the home screen's lower bar.</summary>
internal sealed class PageButton : BareButton
{
    private const float IconSize = 104;
    private const float YMoveAmount = 34;
    private const float ChosenScale = 1.2f;
    private const double PopTime = 0.2;

    private static readonly string[] mainIcons = ["ui/Calendar", "ui/Team", "ui/Home", "ui/Trophy", "ui/Map"];

    public HomePage Page { get; }

    private readonly Node icon;

    /// <summary>The name of the page below a small icon.</summary>
    private readonly Heading caption;

    /// <summary>The same name in larger letters, while the page is open.</summary>
    private readonly Heading iconText;

    public PageButton(GameApp app, HomePage page) : base(app.Ui.Art)
    {
        var ui = app.Ui;
        Page = page;
        Name = $"{page}";
        // The page that slides in has a sound of its own.
        Sound = "";
        icon = Content.Add(ui.Picture(mainIcons[(int)page], IconSize));
        caption = AddText(size: 28, maxWidth: 180);
        iconText = AddText(size: 40, maxWidth: 240);
        var badge = Content.Add(new Badge(ui, 52) { Place = new(54, -52) });
        if (app.Sockets.Pages.All.LastOrDefault(entry => entry.Page == page)?.Badge is { } count)
            ui.Follow(this, () => badge.Count = app.Try($"The badge of the page {page}", count));

        Heading AddText(float size, float maxWidth)
        {
            var text = Content.Add(ui.Heading(ui.Texts[$"Home/{page}"], size));
            text.Y = 96 - size * 0.6f;
            text.SingleLineWidth = maxWidth;
            return text;
        }
    }

    public void Choose(bool isChosen, bool isAtOnce)
    {
        iconText.IsVisible = isChosen;
        caption.IsVisible = !isChosen;
        var y = isChosen ? -YMoveAmount : 0;
        var scale = isChosen ? ChosenScale : 1;
        if (isAtOnce)
        {
            icon.Y = y;
            icon.Scale = scale;
        }
        else icon.MoveTo(0, y, PopTime, AutoEase.BackOut).Grow(scale, PopTime);
    }
}
