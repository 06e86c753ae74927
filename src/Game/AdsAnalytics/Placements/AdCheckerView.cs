/*
 * Draws a small plate with the state of each advertisement format. Show rebuilds the text and
 * copies the plate's size; it is handed to ui.Follow and also runs after each press. The press
 * handlers share the offset to drag the view, and the release decides whether the press was a
 * fold.
 */
using System.Numerics;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>For testers: the state of each advertisement format. The view can be dragged, and a press on its header folds it.</summary>
public sealed class AdCheckerView : Control
{
    /// <summary>
    /// The visibility of the lines is the only record of the fold.
    /// </summary>
    public bool IsExpanded => Lines.IsVisible;

    public Node Header { get; }

    public Label Lines { get; }

    private readonly AdsMaster ads;
    private readonly Column plate;
    private Vector2 offset;

    public AdCheckerView(Ui ui, AdsMaster ads)
    {
        this.ads = ads;
        Name = "Ad states";
        Pivot = TopLeft;
        Place = new(40, 420);
        Order = 2000; // In front of every popup.
        Lines = new Label(ui.Stage.Lettering, "", TypeSize.Tiny) { Colour = Colour.White, Align = Align.Left };
        Header = ui.Heading("Ads", TypeSize.Small);
        plate = Add(new Column(Gap.Tiny, Header, Lines)
        {
            Fill = Colour.Of("#2a0a30d8"),
            Corner = 24,
            Padding = Gap.Small,
            Width = 560,
            Pivot = TopLeft,
            Align = Align.Left,
        });
        ui.Follow(this, Show);
    }

    /// <summary>
    /// Remembers where the view was gripped, so that it doesn't jump to the finger on the first
    /// move.
    /// </summary>
    protected override void PressBegins(Touch touch) => offset = touch.Place - Place;

    /// <summary>
    /// Keeps the whole view inside its parent, which must exist by then.
    /// </summary>
    protected override void PressMoves(Touch touch) => Place = Vector2.Clamp(touch.Place - offset, default, Parent!.Size - Size);

    protected override void PressEnds(Touch touch)
    {
        // The header's band is the plate's top padding plus the header's height, measured from the
        // view's top edge.
        var isOnHeader = touch.Place.Y - Y < Gap.Small + Header.Height;
        // Compares only the start and the end of the touch; anything shorter than Gap.Small still
        // counts as a press.
        var wasDragged = Vector2.Distance(touch.Start, touch.Place) >= Gap.Small;
        if (isOnHeader && !wasDragged) Lines.IsVisible = !IsExpanded;
        Show();
    }

    private void Show()
    {
        // The text isn't rebuilt while folded, but the size below is still updated.
        if (IsExpanded)
        {
            // Null until a provider is chosen; each state then reads None.
            var provider = ads.Provider;
            Lines.Text = $"""
                Banner Ad : {provider?.Banner.Status ?? AdStatus.None}
                Banner Visible Ad : {provider?.Banner.BannerAdVisiblity ?? AdStatus.None}
                Interstitial Ad : {provider?.Interstitial.Status ?? AdStatus.None} + {ads.Interstitials.ShowInterstialAfter_Seconds}s
                Rewarded Ad : {provider?.Rewarded.Status ?? AdStatus.None}
                AppOpen Ad : {provider?.AppOpen.Status ?? AdStatus.None}
                """;
        }
        Size = plate.Size;
    }
}
