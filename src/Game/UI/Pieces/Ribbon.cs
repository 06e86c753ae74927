using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>A title on a ribbon, which is as long as the title needs.</summary>
public sealed class Ribbon : Row
{
    private const float FullHeight = 124;

    public Words Title { get => label.Words; set => label.Words = value; }

    private readonly Heading label;

    /// <param name="height">The letters and the minimum length change with it.</param>
    public Ribbon(Ui ui, Words title, Theme? theme = null, float height = FullHeight) : base(Gap.None)
    {
        theme ??= Theme.Pink;
        var scale = height / FullHeight;
        Ground = ui.Art[theme.Ribbon];
        Height = height;
        MinSize = new(540 * scale, 0);
        MaxWidth = 680;
        Padding = new(56 * scale, 0);
        label = Add(ui.Heading(title, TypeSize.Title * 0.93f * scale, theme));
        label.Wraps = false;
    }
}
